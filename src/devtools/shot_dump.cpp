#include "devtools/shot_dump.hpp"

#include "ballplay/batting/shot_params.hpp"
#include "core/debugging/file_logger.hpp"
#include "engine/files.hpp"

void CreateDump_Shot() {
  const Kova::Core::BattingSystem::ShotParamsRoot empty;
  HelpersQV::Logging::WriteToFile::CreateFile(engine::files::dataFolder() / "ShotData.txt", engine::json::write(empty));
}
