// Lists of icons: ten thousand rows, a grid that scrolls sideways, and messages of all lengths.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "display/objects/tessel_context.h"
#include "display/views/fps_display.h"
#include "display/views/tessel_image_jx_object.h"
#include "display/views/tessel_scroll_ui_jx_object.h"
#include "display/views/tessel_stretchable_scroll_ui_jx_object.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

// Without a layout: the page makes what it shows.
struct Row : GameItemIconBase {
    Row() : GameItemIconBase({}, "row") { setVisible(true); }
    float realHeight() const override { return view()->height(); }

    Ref<TesselTextFieldJXObject> text;
};

// Owns the icons of the page.
class Rows : public tessel::Component {
public:
    GameItemIconBase* add(const char* sprite, const Vec2& size) {
        Row& row = *rows_.emplace_back(std::make_unique<Row>());
        auto view = IJXObject::make<TesselImageJXObject>("row");
        view->SetSprite(spriteOf(sprite));
        // It fills the row, however high that becomes.
        view->setWidth(0);
        view->setHeight(0);
        view->setAnchor(Vec2(0), Vec2(1));
        row.view()->addChild(view);
        row.view()->setWidth(size.x);
        row.view()->setHeight(size.y);
        row.text = IJXObject::make<TesselTextFieldJXObject>(
            "text", TextFormat(28, "/font/TAHOMA.ttf", Align::MiddleCenter, "#4F2D17", HorWrapMode::Wrap));
        view->addChild(row.text);
        row.text->setWidth(size.x - 60);
        row.text->setHeight(size.y - 20);
        view->onMouseClick.add([](IJXObject& clicked) { clicked.setAlpha(clicked.alpha() < 1 ? 1 : 0.5f); });
        return &row;
    }
    std::shared_ptr<Component> copy() const override { return std::make_shared<Rows>(); }

private:
    std::vector<std::unique_ptr<Row>> rows_;
};

template <class List>
Ref<List> add(const Vec2& middle, const Vec2& size) {
    auto back = IJXObject::make<TesselImageJXObject>("back");
    back->SetSprite(spriteOf("window_wood_bg_01_wren_embed"));
    TesselContext::canvasRoot()->addChild(back);
    back->setPosition(middle.x, middle.y);
    back->setWidth(size.x + 120);
    back->setHeight(size.y + 130);
    auto list = IJXObject::make<List>("list");
    back->addChild(list);
    list->setWidth(size.x);
    list->setHeight(size.y);
    return list;
}

}  // namespace

void showLists() {
    tessel::Camera::main()->object().add<FPSDisplay>();
    Rows& rows = tessel::Object::make("rows").add<Rows>();
    const auto free = [](GameItemIconBase&) {};

    const auto long_ = add<TesselScrollUIJXObject>({-600, 0}, {560, 880});
    long_->setName("long list");
    long_->init({.itemSize = {560, 88}},
                {.itemInstantiator =
                     [&rows] {
                         return rows.add("normal_green_button_wren_embed", {560, 84});
                     },
                 .itemInitializator =
                     [](int index, GameItemIconBase& icon) {
                         static_cast<Row&>(icon).text->setText(fmt::format("Row {} of 10000", index + 1));
                     },
                 .itemLiberator = free});
    long_->initData(10000);

    const auto grid = add<TesselScrollUIJXObject>({330, 290}, {1000, 330});
    grid->setName("grid");
    grid->init({.orientation = Orientation::Horizontal, .itemSize = {200, 165}, .lineLength = 2},
               {.itemInstantiator =
                    [&rows] {
                        return rows.add("normal_blue_button_wren_embed", {190, 155});
                    },
                .itemInitializator =
                    [](int index, GameItemIconBase& icon) {
                        static_cast<Row&>(icon).text->setText(std::to_string(index + 1));
                    },
                .itemLiberator = free});
    grid->initData(51);

    const auto messages = add<TesselStretchableScrollUIJXObject>({330, -260}, {1000, 360});
    messages->setName("messages");
    messages->init({.viewPortSize = {1000, 360}, .paddings = {10, 10}},
                   {.itemInstantiator =
                        [&rows] {
                            return rows.add("window_wood_bg_01_wren_embed", {1000, 100});
                        },
                    .itemInitializator =
                        [](int index, GameItemIconBase& icon) {
                            const auto& text = static_cast<Row&>(icon).text;
                            std::string message = "Hello!";
                            for (int i = 0; i < index * 7 % 12; i++)
                                message += " Your pumpkins are ripe, come and see them.";
                            text->setText(message);
                            text->setWidth(880);
                            text->setHeight(text->boundsMaxSize().y);
                            icon.view()->setHeight(text->height() + 90);
                        },
                    .itemLiberator = free});
    messages->initData(12);
    messages->refreshContentSize();
}

}  // namespace wrenholt
