#include "fielding/wk_catch_type.hpp"

// clang-format off
//                                                 state              number vertical horizontal distance time
const WK_CatchType WK_CatchType::TestCatch {"test",                 99, 1,  0, 0.5f, 1};
const WK_CatchType WK_CatchType::CenterMid {"WKC_CenterMid",         0, 0,  0, 1.2f, 0.53f};
const WK_CatchType WK_CatchType::CenterLow {"WKC_CenterLow",         1, 0,  0, 1.2f, 0.41f};
const WK_CatchType WK_CatchType::RightLow  {"WKC_RightLow",          3, 0,  1, 1.2f, 1.15f};
const WK_CatchType WK_CatchType::RightMid  {"WKC_RightMid",          4, 0,  1, 1.2f, 1.15f};
const WK_CatchType WK_CatchType::RightHigh {"WKC_RightHigh",         5, 0,  1, 1.2f, 1.03f};
const WK_CatchType WK_CatchType::LeftLow   {"WKC_LeftLow",           6, 0, -1, 1.2f, 1.15f};
const WK_CatchType WK_CatchType::LeftMid   {"WKC_LeftMid",           7, 0, -1, 1.2f, 1.15f};
const WK_CatchType WK_CatchType::LeftHigh  {"WKC_LeftHigh",          8, 0, -1, 1.2f, 1.03f};
const WK_CatchType WK_CatchType::RightDive {"WKRightdiveCatch",      9, 0,  1, 0.5f, 1.19f};
const WK_CatchType WK_CatchType::LeftDive  {"WKDiveLeft",           10, 0, -1, 0.5f, 1.19f};
const WK_CatchType WK_CatchType::Blended   {"WK_Catches_Blended",   11, 0,  0, 1,    1};
// clang-format on

const WK_CatchType* WK_CatchType::currentWKCatch = nullptr;
