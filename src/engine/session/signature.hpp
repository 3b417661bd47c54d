#pragma once

#include <memory>
#include <string>
#include <string_view>

struct evp_pkey_st;

namespace engine::session {

/// Shows that a text comes from whoever holds the key (Ed25519).
class Signature {
 public:
  static constexpr std::size_t kLength = 64;

  /// A new key, which never leaves this object.
  Signature();

  /// What others need to check by, as base64.
  const std::string& publicKey() const { return publicKey_; }
  std::string of(std::string_view text) const;
  static bool isGood(std::string_view signature, std::string_view text, std::string_view publicKey);

 private:
  std::shared_ptr<evp_pkey_st> key_;
  std::string publicKey_;
};

}  // namespace engine::session
