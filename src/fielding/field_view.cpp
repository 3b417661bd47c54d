#include "fielding/field_view.hpp"

engine::Ref<FieldView> FieldView::instance;

void FieldView::wake() { instance = this; }

ENGINE_COMPONENT(FieldView)
