#pragma once

#include <string>
#include <string_view>

namespace Kova::Core::Common {

/// Turns a text into Base64 text and back. The same text always gives the same output, which serves as a checksum that
/// the game's server can recompute. The pass phrases are build settings.
class MyCrypto {
 public:
  /// Encrypts a text. `keyCode` has no effect, nor has `lbMode` below.
  static std::string Encrypt(std::string_view text, int keyCode = 0);
  /// Decrypts a text. Throws where it is not Base64 or was made with another key.
  static std::string Decrypt(std::string_view text, int keyCode = 0, bool lbMode = false);

  static std::string GetKey(int keyCode = 0);
  static std::string GetIV();
};

/// A second cipher with its own pass phrases, for the checksum of a level's result.
class CryptoLib {
 public:
  enum class EncryptMode { ENCRYPT, DECRYPT };

  static std::string Encrypt(std::string_view plainText);
  static std::string Decrypt(std::string_view cipherText);
  /// The hash in lower-case hexadecimal digits, cut to `length`.
  static std::string getHashSha256(std::string_view text, int length);

 private:
  static std::string getKey();
  static std::string getIV();
  static std::string encryptDecrypt(std::string_view inputText, EncryptMode mode);
};

}  // namespace Kova::Core::Common
