#include "fielding/field_view.hpp"

engine::Ref<FieldView> FieldView::instance;
