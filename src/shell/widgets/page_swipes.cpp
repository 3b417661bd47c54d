#include "shell/widgets/page_swipes.hpp"

ENGINE_COMPONENT(ScrollSwipeHandler)
ENGINE_COMPONENT(RightLeftScroll, action(&RightLeftScroll::nextElement), action(&RightLeftScroll::previousElement))
