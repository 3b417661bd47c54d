#include "shell/shell_config.hpp"

#include "core/config/qx_app_config.hpp"

CONFIG(ShellConfig)

ShellConfig::ShellConfig() : menuBtnsConfig(QxAppConfig::defaultmenuButtonsConfig()) {}
