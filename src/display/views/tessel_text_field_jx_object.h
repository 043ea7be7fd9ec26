// A text on the canvas. Windows find theirs in the layout, write to it, and may let the player write too:
//
//     title_ = loadedView->getChild<TesselTextFieldJXObject>("TitleText");
//     title_->setText(GameContext::text->get("uiShopTitle"));
//
//     name_->setCharacterLimit(20);
//     name_->onSubmit.add(this, &Registration::send);
//
// Writing an equal text costs nothing. Persian texts are written and read as they were typed; joining and
// ordering their letters is done here. Others write marks into a text with TesselRichTextBuilder.
#pragma once

#include "display/objects/tessel_ui_jx_object.h"
#include "ui/windows/text_format.h"

namespace tessel {
class Text;
}

namespace wrenholt {

class TesselInputField;

class TesselTextFieldJXObject : public TesselUIJXObject {
public:
    explicit TesselTextFieldJXObject(TextFormat format = {}) : textFormat_(std::move(format)) {}
    TesselTextFieldJXObject(const TesselTextFieldJXObject& other);

    // What was written or typed last.
    std::string text() const;
    void setText(std::string_view text);
    // For messages: breaks lines in Japanese, where other languages have none to break.
    void setWrapAndFitText(std::string_view text);
    // Before that. In Japanese it only takes the largest size at which the text will fit.
    void setPreferredFontSize(std::string_view text);

    const TextFormat& textFormat() const { return textFormat_; }
    void setTextFormat(const TextFormat& format);
    void setColor(std::string_view htmlColor);
    void setOutlineColor(std::string_view htmlColor);
    // Shown as it is written, in Persian too.
    bool notTranslate() const { return notTranslate_; }
    void setNotTranslate(bool notTranslate);

    // ---- For the player to write in ----
    // It becomes such a field with the first call of any of these.
    bool input() const;
    void setInput(bool enabled);
    bool readOnly() const;  // can still be copied from
    void setReadOnly(bool readOnly);
    int characterLimit() const;  // 0 is none
    void setCharacterLimit(int limit);
    void select();  // what he types goes there

    PointerEvent<const std::string&> onValueChanged{*this, startsInput()};
    PointerEvent<const std::string&> onSubmit{*this, startsInput()};  // with the enter key
    PointerEvent<> onSelect{*this, startsInput()};
    PointerEvent<> onDeselect{*this, startsInput()};

    // What the text would like to take, the height at its present width.
    Vec3 boundsMaxSize() const override;

    std::shared_ptr<Component> copy() const override {
        return std::make_shared<TesselTextFieldJXObject>(*this);
    }

protected:
    void added() override;

private:
    friend class LinesKeeper;

    using Subscribe = void (IJXObject::*)();
    static Subscribe startsInput() { return static_cast<Subscribe>(&TesselTextFieldJXObject::startInput); }
    void startInput() { field(); }
    TesselInputField& field();

    void applyFormat();
    void addEffects();
    void show(std::string text);

    tessel::Text* label_ = nullptr;
    TesselInputField* field_ = nullptr;  // from the first use on
    TextFormat textFormat_;
    std::string text_;
    bool notTranslate_ = false;
};

}  // namespace wrenholt
