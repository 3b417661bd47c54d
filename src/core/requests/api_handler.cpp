#include "core/requests/api_handler.hpp"

#include "engine/http.hpp"

ENGINE_COMPONENT(APIHandler, ACTIONS(GetData))

void APIHandler::GetData() {
  run([address = uri]() -> engine::Routine { co_await engine::http::send(engine::http::get(address)); });
}
