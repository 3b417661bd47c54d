#include "core/requests/web_request.hpp"

#include "core/game_utility.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/requests/game_apis.hpp"
#include "engine/text.hpp"

RequestPostDataWithDict::RequestPostDataWithDict(RequestData data)
    : RequestPostDataWithDict(std::move(data), GameProfileManager::currentUserId()) {}

RequestPostDataWithDict::RequestPostDataWithDict(RequestData data, std::string_view user)
    : RequestPostDataWithDict(std::move(data), GameAPIs::partnerNameVal, GameAPIs::versionNumberVal,
                              GameAPIs::versionNameVal, GameAPIs::packageNameVal, user) {}

RequestPostDataWithDict::RequestPostDataWithDict(RequestData data, std::string_view partner, std::string_view number,
                                                 std::string_view version, std::string_view package,
                                                 std::string_view user)
    : requestData(std::move(data)),
      partnerName(partner),
      versionNumber(number),
      versionName(version),
      packageName(package),
      userId(user) {}

RegisterationRequest::RegisterationRequest(std::string_view type, std::string_view playerName, std::string_view email,
                                           std::string_view playerId, std::string_view googleResponseData)
    : userType(type),
      name(playerName),
      emailId(std::string(email)),
      googleId(playerId),
      googleAccessToken(googleResponseData),
      authId(GameUtility::AuthID()) {}

std::string WebRequestConstants::withTickets(std::string_view message, int tickets) {
  return engine::text::replaced(message, "{0} Tickets",
                                std::to_string(tickets) + (tickets == 1 ? " Ticket" : " Tickets"));
}

int WebRequestConstants::toInt(std::string_view text) { return engine::text::toInt(text).value_or(0); }
