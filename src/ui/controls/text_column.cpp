/*
 * Stacks generated text fields in a view. The shared name marks them, so that a new column finds
 * and destroys those of the former one and leaves children of other names alone.
 */
#include "ui/controls/text_column.h"

#include "core/startup/game_context.h"
#include "display/objects/tessel_game_object_provider.h"

namespace wrenholt {

static constexpr std::string_view FIELD_NAME = "generatedField";

TextColumn::TextColumn(const Ref<IJXObject>& view, float width) : view_(view), width_(width) {
    for (const Ref<IJXObject>& field : view->findAllChildsByName(FIELD_NAME))
        field->destroy();
}

float TextColumn::add(const std::string& text, const TextFormat& format) {
    const auto field = GameContext::gameObjectProvider->createUITextField(std::string(FIELD_NAME), format);
    view_->addChild(field);
    field->setWidth(width_);
    field->setText(text);
    // Measured only now, with the width and the text in place.
    field->setHeight(field->boundsMaxSize().y);
    column_.add(field, field->height());
    return field->height();
}

}  // namespace wrenholt
