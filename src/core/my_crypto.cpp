#include "core/my_crypto.hpp"

#include <stdexcept>

#include "core/config/build_settings.hpp"
#include "engine/crypto.hpp"

namespace crypto = engine::crypto;

namespace Kova::Core::Common {

namespace {

std::string decoded(std::string_view text, const std::string& key, const std::string& start) {
  const auto bytes = crypto::fromBase64(text);
  if (!bytes) throw std::invalid_argument("The text is not Base64");
  auto plain = crypto::decrypt(*bytes, key, start);
  if (!plain) throw std::runtime_error("The padding is invalid");
  return std::move(*plain);
}

}  // namespace

std::string MyCrypto::Encrypt(std::string_view text, int /*keyCode*/) {
  return crypto::toBase64(crypto::encrypt(text, GetKey(), GetIV()));
}
std::string MyCrypto::Decrypt(std::string_view text, int /*keyCode*/, bool /*lbMode*/) {
  return decoded(text, GetKey(), GetIV());
}
std::string MyCrypto::GetKey(int /*keyCode*/) { return crypto::sha256(BuildSettings::get().cipherKey).substr(0, 16); }
std::string MyCrypto::GetIV() { return crypto::sha256(BuildSettings::get().cipherStart).substr(0, 16); }

std::string CryptoLib::Encrypt(std::string_view plainText) { return encryptDecrypt(plainText, EncryptMode::ENCRYPT); }
std::string CryptoLib::Decrypt(std::string_view cipherText) { return encryptDecrypt(cipherText, EncryptMode::DECRYPT); }

std::string CryptoLib::encryptDecrypt(std::string_view inputText, EncryptMode mode) {
  // Key and start vector are the characters of the hexadecimal digits, not the bytes that the digits stand for.
  const std::string key = getKey(), start = getIV().substr(0, 16);
  if (mode == EncryptMode::DECRYPT) return decoded(inputText, key, start);
  return crypto::toBase64(crypto::encrypt(inputText, key, start));
}

std::string CryptoLib::getKey() { return getHashSha256(BuildSettings::get().resultCipherKey, 32); }
std::string CryptoLib::getIV() { return getHashSha256(BuildSettings::get().resultCipherStart, 32); }
std::string CryptoLib::getHashSha256(std::string_view text, int length) {
  return crypto::hex(crypto::sha256(text)).substr(0, static_cast<std::size_t>(length));
}

}  // namespace Kova::Core::Common
