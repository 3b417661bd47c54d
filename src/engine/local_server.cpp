#include "engine/local_server.hpp"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/text.hpp"
#include "engine/world.hpp"

namespace engine::local_server {

namespace {

using Routes = std::map<std::string, Route, std::less<>>;

Routes& routes() {
  static Routes all;
  return all;
}
Routes replaced;
bool answering = true;

}  // namespace

std::string Request::field(std::string_view name) const {
  for (const std::string& pair : text::split(body, "&")) {
    const std::size_t mark = std::min(pair.find('='), pair.size());
    if (text::percentDecoded(pair.substr(0, mark)) == name)
      return text::percentDecoded(std::string_view(pair).substr(std::min(mark + 1, pair.size())));
  }
  return {};
}

std::string Request::header(std::string_view name) const {
  const auto found = std::ranges::find(headers, name, &http::Fields::value_type::first);
  return found == headers.end() ? std::string() : found->second;
}

void add(std::string_view path, Route route) { routes()[std::string(path)] = std::move(route); }
void replace(std::string_view path, Route route) { replaced[std::string(path)] = std::move(route); }

Route route(std::string_view path) {
  for (const Routes* in : {&std::as_const(replaced), &std::as_const(routes())})
    if (const auto found = in->find(path); found != in->end()) return found->second;
  return {};
}

http::Reply answer(std::string text) { return {.status = 200, .body = std::move(text)}; }

void setAnswering(bool answers) { answering = answers; }
void reset() {
  replaced.clear();
  answering = true;
}
bool isAnswering() { return answering; }

http::Reply handle(const http::Request& request) {
  const std::size_t host = request.address.find(kHost);
  const std::string path = request.address.substr(std::min(host + kHost.size() + 1, request.address.size()));
  const Route found = route(std::string_view(path).substr(0, path.find('?')));
  if (!found) return {.status = 404};
  try {
    return found({path, request.body.value_or(""), request.headers});
  } catch (...) {
    reportException(path);
    return {.status = 500};
  }
}

}  // namespace engine::local_server
