/*
 * Shows one helper and passes the player's wishes on to him; the work and the barn themselves are
 * changed by the helper, not here. Buttons and fixed texts are set up once, then the helper is
 * taken from "target" before showing, and each refresh draws anew what changes as he works. The
 * hut can go while the window is open, so factory_ is tested at the entry points, and showBarn and
 * showWork rely on the test in onRefreshWindow. The camera's way back is remembered before showing
 * and followed on removal, unless the player goes to the object.
 */
#include "objects/helpers/windows/factory_helper_window.h"

#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/tools/smart_tool.h"
#include "display/world/world_3d.h"
#include "economy/drops/drop_helper.h"
#include "objects/farm/wild_object_base.h"
#include "objects/selection/game_object_ui.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// inBarn is the size of a piece's picture and also of its flight, so that it sets off as large as
// it was shown.
constexpr Size inBarn{100, 100}, large{150, 150};

}  // namespace

// ---- A piece in the barn ----

void FactoryHelperProductItem::initResourcesIcon() {
    setImageHolder(getChild("product_image_holder"));
    setMouseOverObject(imageHolder());
}

void FactoryHelperProductItem::onRefresh() {
    loadImage(ResourcePaths::getUrlById(data().itemID), inBarn);
    setItemTooltip(imageHolder(), ItemMeta::orNone(itemWithId(data().itemID)));
}

void FactoryHelperProductItem::onMouseClick() {
    // The index is the one the panel was last given with this piece, not looked up anew at the
    // tap.
    if (data().factory && !isClickWasSuppressedFor(imageHolder()))
        data().factory->removeFromBarn(
            indexAtBarn(), DropHelper::getWindowVisualParams(imageHolder(), nullptr, inBarn, inBarn));
}

// ---- The window ----

FactoryHelperWindow::FactoryHelperWindow()
    : UIWindow({.resourcePath = "windows/QZFactoryHelperWindow.json", .needPlaySoundClose = false}) {}

void FactoryHelperWindow::initWindowResources() {
    using Window = FactoryHelperWindow;
    // Silent here, as closing is in the constructor's needPlaySoundClose.
    setupButton("close_button", &Window::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("choose_tree_button", &Window::onStartChooseObject, localized("btnSelect"));
    setupButton("red_button", &Window::cancelWork, localized("btnCancel"));
    setupButton("take_all_button", &Window::takeAll);
    setupButton("upgrade_button", &Window::improve);
    setupButton("PepaintButton", &Window::customize, localized("btnBrush"));
    // A tap on either picture, the object's or the product's, leads to the object in the world.
    for (const char* picture : {"game_object_image_holder", "product_image_holder"})
        getChild(picture)->onMouseClick.add(this, &Window::goToObject);

    // None of these texts depends on the helper, so they are set once and not at each refresh.
    for (const auto& [field, key] : {std::pair{"level_text1", "level"},
                                     {"building_storage_size_text", "factoryHelpersBarnDesc"},
                                     {"timer_text", "factoryHelperProcessingTime"},
                                     {"product_process_title", "factoryHelpersBarnDesc3"},
                                     {"choose_item_text", "chooseObjectToProcess"},
                                     {"take_all_text", "btnTakeAll"},
                                     {"upgrade_button_text", "btnImprove"}})
        getTextField(field)->setText(localized(key));
    getTextField("upgrade_advice_text")->setWrapAndFitText(localized("upgradeFactoryHelper"));
    nextStrike_.attach(getChild("product_timer_count"));
    barnPanel_.attachPanel(getChild("panelAnchor"));
}

void FactoryHelperWindow::initBeforeShow() {
    // Null if "target" is missing or isn't a helper; onRefreshWindow then closes the window.
    factory_ = dynamic_cast<FactoryHelperBase*>(target());
    // Comes before the return below, because onWindowRemoveFromScene uses it even when there is no
    // helper.
    wayBack_.remember(parameters());
    if (!factory_) return;
    const ItemMeta& hut = factory_->meta();
    getTextField("window_title")->setText(hut.description);
    getTextField("factory_name_text")->setText(hut.description);
    getTextField("level_text2")->setText(tessel::numberText(hut.currentBuildStep()));
    getTextField("building_description_text")->setWrapAndFitText(hut.descriptionText);
    getTextField("building_storage_size_text2")->setText(tessel::numberText(factory_->maxBarnSize()));
    // From milliseconds to whole seconds: 60000 gives 60.
    getTextField("timer_count_text")
        ->setText(Date::getFormattedTimeTickString(factory_->timeForCurrentState() / 1000));
    buildingImage_.show(ResourcePaths::getUrlById(hut.id), getChild("factory_image_holder"), large);
    getChild("PaginatorRight")->setActive(hut.customizeEnabled);
}

void FactoryHelperWindow::onRefreshWindow() {
    if (!factory_) return closeWindow();
    // Asks for an object, not for isWorking(): with a full barn he rests but still has his object,
    // so the button to cancel must stay.
    const bool isBusy = factory_->hasObjectForRemoving();
    const bool canImprove = factory_->meta().currentBuildStep() < factory_->meta().finalBuildStep();
    getChild("choose_mode")->setActive(!isBusy);
    getChild("processing_mode")->setActive(isBusy);
    getChild("upgrade_button_panel")->setActive(canImprove);
    // The advice is only for a helper who is idle, has an empty barn and isn't yet at his last
    // level.
    getChild("upgrade_advice_text")->setActive(canImprove && !isBusy && factory_->currentBarnSize() == 0);
    showBarn();

    // Of an object that has gone meanwhile only the way to cancel is left.
    const WildObjectBase* object = factory_->removingObject();
    getChild("object_item")->setActive(object);
    getChild("product_item")->setActive(object);
    if (object) showWork(*object);
    // Rounded up, so that 1 ms still counts as a second and 0 is reached only at the deadline:
    // 59001 gives 60, 60000 gives 60, 0 gives 0. The countdown asks again later, hence the test of
    // factory_ inside.
    nextStrike_.start([this] { return factory_ ? (factory_->getFinishStatusTime() + 999) / 1000 : 0; });
    aimDrops();
}

void FactoryHelperWindow::showBarn() {
    getTextField("product_count_title")
        ->setText(tessel::formatText(localized("factoryHelpersBarnDesc2"), factory_->currentBarnSize(),
                                     factory_->maxBarnSize()));
    // One entry for each piece, so equal products aren't stacked here as they are in the bubble
    // over the hut.
    barnPanel_.show(factory_->barnData());
    getChild("take_all_button")->setActive(factory_->currentBarnSize() > 0);
}

void FactoryHelperWindow::showWork(const WildObjectBase& object) {
    const Ref<IJXObject> objectHolder = getChild("game_object_image_holder");
    objectImage_.show(ResourcePaths::getUrlById(object.typeId()), objectHolder, large);
    setTooltip(objectHolder, object.description(), {Align::UpperLeft});
    getTextField("object_name_text")->setText(object.description());
    getTextField("chops_count_text")
        ->setText(
            tessel::formatText(localized("quantity_n_slash_m"), object.chopsLeft(), object.needChops()));

    // Not every object need have a product for the helper. Its panel, switched on by
    // onRefreshWindow because there is an object, is then hidden again.
    const ItemMeta* product = object.removeByFactoryReward();
    getChild("product_item")->setActive(product);
    if (!product) return;
    const Ref<IJXObject> productHolder = getChild("product_image_holder");
    productImage_.show(ResourcePaths::getUrlById(product->id), productHolder, large);
    setItemTooltip(productHolder, *product, {Align::UpperLeft});
    getTextField("product_name")->setText(product->description);
}

void FactoryHelperWindow::aimDrops() {
    // A new product flies from its picture to the barn's panel and shrinks by half, from 90 to 45.
    // Both ends lie in this window, so the aim is taken when it comes onto the scene and again at
    // each refresh.
    dropParams = DropHelper::getWindowVisualParams(getChild("product_image_holder"), getChild("panelAnchor"),
                                                   Size{90, 90}, Size{45, 45});
}

void FactoryHelperWindow::onWindowRemoveFromScene() {
    nextStrike_.stop();
    // The helper may have gone by now, in which case this passes null.
    wayBack_.go(factory_.get());
}

// ---- Its buttons ----

void FactoryHelperWindow::onStartChooseObject() {
    // The choice goes on in the world after this window has closed, so the action is given the
    // helper himself.
    if (factory_)
        GameContext::world3D->actionManager.setAction(std::make_unique<WrenholtUserActionChoose>(*factory_));
    closeWindow();
}

void FactoryHelperWindow::cancelWork() {
    if (factory_) factory_->resetRemovingObject();
}

// Without an end of their own they fly to the storage's button.
void FactoryHelperWindow::takeAll() {
    std::vector<DropParams> ways;
    for (const auto& icon : barnPanel_.objectsIcons()) {
        // Icons out of sight give no start for a flight, so the list can be shorter than the barn.
        // With 12 pieces and 9 icons visible, the last three fly as the ninth.
        if (!icon->visible()) continue;
        ways.push_back(DropHelper::getWindowVisualParams(icon->imageHolder(), nullptr,
                                                         FactoryHelperBase::BARN_DROP_ICON_START_SIZE,
                                                         FactoryHelperBase::BARN_DROP_ICON_END_SIZE));
        ways.back().duration = 0.5f;
    }
    if (factory_) factory_->takeAllFromBarn(std::move(ways));
}

void FactoryHelperWindow::improve() {
    if (factory_) factory_->openBuildWindow();
}

void FactoryHelperWindow::customize() {
    if (factory_) factory_->openCustomizeWindow();
}

void FactoryHelperWindow::goToObject() {
    WildObjectBase* object = factory_ ? factory_->removingObject() : nullptr;
    if (!object) return;
    // Has to come before closeWindow(), or the removal of the window would take the camera back
    // and away from the object.
    wayBack_.forget();
    closeWindow();
    GameContext::world3D->camera.centerCameraOnObject(*object, {.seconds = 0});
    object->objectUI()->showPointArrow();
    // The object can be cleared before the time is up, and the lambda holds a plain pointer to it,
    // hence whileAlive.
    TimerHelper::setTimeout(whileAlive(object, [object] { object->objectUI()->hidePointArrow(); }), 2);
}

}  // namespace wrenholt
