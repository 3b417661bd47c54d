#pragma once

#include <filesystem>

namespace engine {
class Window;
}

namespace app {

/// Wanders through the whole game and leaves a picture of every screen that it meets, as a player sees it. False where
/// the folder cannot be written.
bool makePictureBook(engine::Window& window, const std::filesystem::path& folder, int seed);

}  // namespace app
