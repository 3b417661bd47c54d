#include "engine/session/signature.hpp"

#include <openssl/evp.h>

#include <stdexcept>

#include "engine/crypto.hpp"

namespace engine::session {

namespace {

using crypto::bytesOf;
using DigestContext = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;
using KeyPair = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

constexpr std::size_t kKeyLength = 32;

}  // namespace

Signature::Signature() : key_(EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"), EVP_PKEY_free) {
  std::string bytes(kKeyLength, '\0');
  std::size_t length = bytes.size();
  if (!key_ || EVP_PKEY_get_raw_public_key(key_.get(), bytesOf(bytes), &length) != 1)
    throw std::runtime_error("no key to sign with");
  publicKey_ = crypto::toBase64(bytes);
}

std::string Signature::of(std::string_view text) const {
  const DigestContext context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  std::string signature(kLength, '\0');
  std::size_t length = signature.size();
  if (EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key_.get()) != 1 ||
      EVP_DigestSign(context.get(), bytesOf(signature), &length, bytesOf(text), text.size()) != 1)
    throw std::runtime_error("signing failed");
  return signature;
}

bool Signature::isGood(std::string_view signature, std::string_view text, std::string_view publicKey) {
  const auto bytes = crypto::fromBase64(publicKey);
  if (!bytes || bytes->size() != kKeyLength) return false;
  const KeyPair key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, bytesOf(*bytes), bytes->size()),
                    EVP_PKEY_free);
  const DigestContext context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
         EVP_DigestVerify(context.get(), bytesOf(signature), signature.size(), bytesOf(text), text.size()) == 1;
}

}  // namespace engine::session
