#include "shell/widgets/page_swipes.hpp"

ENGINE_COMPONENT(ScrollSwipeHandler)
ENGINE_COMPONENT(RightLeftScroll, ACTIONS(nextElement, previousElement))
