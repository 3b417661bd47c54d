#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// Purchases with real money. A desktop has no store: nothing is offered, and a purchase fails at once.
namespace engine::store {

struct Product {
  std::string id;
  /// As the store writes it, including the currency.
  std::string price;
};

inline std::vector<Product> products() { return {}; }
inline void buy(std::string_view /*id*/, const std::function<void(bool bought)>& done) { done(false); }

}  // namespace engine::store
