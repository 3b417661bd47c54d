#include "teams/team_services.hpp"

#include "teams/all_model_definations.hpp"
#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"
#include "teams/customize_player_data.hpp"
#include "teams/kit_painter.hpp"
#include "teams/model_customization_handler.hpp"
#include "teams/server_data_config.hpp"
#include "teams/texture_from_text.hpp"

ENGINE_COMPONENT(TeamServices)

void TeamServices::wake() {
  if (instance != this) return destroy();
  object.keepAcrossScenes();
  registerKits();
  object.add<AllPlayerData>();
  object.add<AllTeamData>();
  object.add<CustomizePlayerData>();
  object.add<ModelCustomizationHandler>();
  object.add<AllModelDefinations>();
  object.add<TextureFromText>();
  object.add<ServerDataConfigPlayers>();
  object.add<ServerDataConfigTeams>();
}
