#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Ciphers, digests and secure random numbers. Bytes travel in strings.
namespace engine::crypto {

/// A checksum to detect damaged data. It gives no protection against forgery, because anybody can compute it.
std::uint32_t checksum(std::string_view bytes);
/// 32 bytes.
std::string sha256(std::string_view bytes);
/// Two lower-case digits a byte.
std::string hex(std::string_view bytes);

std::string toBase64(std::string_view bytes);
std::optional<std::string> fromBase64(std::string_view text);

/// AES in CBC mode with PKCS#7 padding. A key of 16 or 32 bytes, a start vector of 16.
std::string encrypt(std::string_view bytes, std::string_view key, std::string_view start);
/// Decrypts. None if the padding is wrong, because of another key or damaged data.
std::optional<std::string> decrypt(std::string_view bytes, std::string_view key, std::string_view start);

/// The text as the pointer type that cipher libraries need.
inline const unsigned char* bytesOf(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
inline unsigned char* bytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string randomBytes(int count);
/// "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string guid();

}  // namespace engine::crypto
