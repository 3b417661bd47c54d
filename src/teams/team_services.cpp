#include "teams/team_services.hpp"

#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"
#include "teams/customize_player_data.hpp"
#include "teams/look/all_model_definations.hpp"
#include "teams/look/kit_painter.hpp"
#include "teams/look/model_customization_handler.hpp"
#include "teams/look/texture_from_text.hpp"
#include "teams/server_data_config.hpp"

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
