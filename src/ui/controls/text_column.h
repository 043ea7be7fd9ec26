// Paragraphs, each in a format of its own, below each other in one view, which becomes as high as they are.
// They take the place of those that a former one has put there:
//
//     TextColumn column(content_, mask_->width());
//     column.add(news.title, titleFormat);
//     column.add(news.text, textFormat);
//     column.place();
//     scroll_->onContentUpdated();
#pragma once

#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/column.h"

namespace wrenholt {

class TextColumn {
public:
    TextColumn(const Ref<IJXObject>& view, float width);

    // Gives its height.
    float add(const std::string& text, const TextFormat& format);
    void skip(float height) { column_.skip(height); }
    void place() const { view_->setHeight(column_.place()); }

private:
    Ref<IJXObject> view_;
    float width_;
    Column column_;
};

}  // namespace wrenholt
