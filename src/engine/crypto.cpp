#include "engine/crypto.hpp"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace engine::crypto {

namespace {

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

std::optional<std::string> runCipher(bool encrypting, std::string_view bytes, std::string_view key,
                                     std::string_view start) {
  const EVP_CIPHER* cipher = key.size() == 16 ? EVP_aes_128_cbc() : key.size() == 32 ? EVP_aes_256_cbc() : nullptr;
  if (!cipher || start.size() != 16) throw std::invalid_argument("a key of 16 or 32 bytes and a start vector of 16");
  const Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  std::string out(bytes.size() + 16, '\0');
  int length = 0;
  int last = 0;
  if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, bytesOf(key), bytesOf(start), encrypting) ||
      !EVP_CipherUpdate(context.get(), bytesOf(out), &length, bytesOf(bytes), static_cast<int>(bytes.size())) ||
      !EVP_CipherFinal_ex(context.get(), bytesOf(out) + length, &last))
    return std::nullopt;
  out.resize(static_cast<std::size_t>(length + last));
  return out;
}

}  // namespace

std::uint32_t checksum(std::string_view bytes) {
  std::uint32_t sum = 2'166'136'261u ^ static_cast<std::uint32_t>(bytes.size());
  for (const char c : bytes) sum = (sum ^ static_cast<unsigned char>(c)) * 16'777'619u;
  return sum;
}

std::string sha256(std::string_view bytes) {
  std::string digest(32, '\0');
  EVP_Digest(bytes.data(), bytes.size(), bytesOf(digest), nullptr, EVP_sha256(), nullptr);
  return digest;
}

std::string hex(std::string_view bytes) {
  constexpr std::string_view kDigits = "0123456789abcdef";
  std::string text;
  text.reserve(bytes.size() * 2);
  for (const char c : bytes) {
    const auto byte = static_cast<unsigned char>(c);
    text += {kDigits[byte >> 4], kDigits[byte & 15]};
  }
  return text;
}

std::string toBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(static_cast<std::size_t>(EVP_EncodeBlock(bytesOf(text), bytesOf(bytes), static_cast<int>(bytes.size()))));
  return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
  constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  const std::size_t used = text.find_last_not_of('=') + 1;
  const std::size_t padding = text.size() - used;
  if (text.size() % 4 || padding > 2 || text.substr(0, used).find_first_not_of(kLetters) != std::string_view::npos)
    return std::nullopt;
  std::string bytes(text.size() / 4 * 3, '\0');
  if (!text.empty() && EVP_DecodeBlock(bytesOf(bytes), bytesOf(text), static_cast<int>(text.size())) < 0)
    return std::nullopt;
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string encrypt(std::string_view bytes, std::string_view key, std::string_view start) {
  auto out = runCipher(true, bytes, key, start);
  if (!out) throw std::runtime_error("encryption failed");
  return std::move(*out);
}

std::optional<std::string> decrypt(std::string_view bytes, std::string_view key, std::string_view start) {
  return runCipher(false, bytes, key, start);
}

std::string randomBytes(int count) {
  std::string bytes(static_cast<std::size_t>(count), '\0');
  if (RAND_bytes(bytesOf(bytes), count) != 1) throw std::runtime_error("no secure random numbers");
  return bytes;
}

std::string guid() {
  std::string bytes = randomBytes(16);
  bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);
  bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
  std::string text = hex(bytes);
  for (const std::size_t at : {20u, 16u, 12u, 8u}) text.insert(at, 1, '-');
  return text;
}

}  // namespace engine::crypto
