#pragma once

#include <string>

#include "engine/component.hpp"

/// Tests the connection: sends one request to a mock service and ignores the answer.
class APIHandler : public engine::Component {
 public:
  std::string uri;

  void configure(const engine::Attributes& attributes) override { uri = attributes("uri"); }
  void GetData();
};
