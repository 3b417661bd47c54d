#include "fielding/field_arrangement_selector.hpp"

namespace Kova::Core::FieldingSystem {

engine::Ref<FieldArrangementSelector> FieldArrangementSelector::instance;

}  // namespace Kova::Core::FieldingSystem
