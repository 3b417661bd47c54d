#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/http.hpp"

/// Answers the game's requests inside the process where no host is configured, so that every mode runs on one machine
/// from the first start. Subsystems add the routes that they need.
namespace engine::local_server {

inline constexpr std::string_view kHost = "game.local";
/// An answer arrives after so many frames, always the same: that keeps a headless match repeatable.
inline constexpr int kFrames = 3;

struct Request {
  /// "v2/LoginController/login"
  std::string path;
  std::string body;
  http::Fields headers{};

  /// A field of a form; empty where it is missing.
  std::string field(std::string_view name) const;
  /// A header of the request; empty if it is missing.
  std::string header(std::string_view name) const;
};
using Route = std::function<http::Reply(const Request&)>;

/// Replaces an older route of that path.
void add(std::string_view path, Route route);
/// The current route of a path, for tests that wrap it.
Route route(std::string_view path);
/// Answers that path until `reset`, for tests.
void replace(std::string_view path, Route route);
/// A reply with status 200.
http::Reply answer(std::string text);

/// While false, requests get no answer until their time-out.
void setAnswering(bool answering);
/// Answers again, with the original routes.
void reset();

http::Reply handle(const http::Request& request);
bool isAnswering();

}  // namespace engine::local_server
