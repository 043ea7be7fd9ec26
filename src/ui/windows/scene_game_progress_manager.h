// The one spinner that tells the player to wait. Whoever waits shows it for himself and hides it again; it
// turns as long as anybody needs it.
//
//     SceneGameProgressManager::instance().showProgress(*this, WithText::yes);
//     SceneGameProgressManager::instance().hideProgress(*this);
//
// One that is gone doesn't wait any more.
#pragma once

#include "core/startup/singleton.h"
#include "ui/controls/image_item.h"
#include "ui/windows/ui_entity.h"

namespace wrenholt {

class TesselTextFieldJXObject;

enum class WithText { no, yes };

class SceneGameProgressManager : public Singleton<SceneGameProgressManager>, public UIEntity {
public:
    // Without a message the text says, after some seconds, that the connection is slow.
    void showProgress(const tessel::Trackable& forObject, WithText withText = WithText::no,
                      std::string message = {});
    void hideProgress(const tessel::Trackable& forObject);

private:
    friend class Singleton<SceneGameProgressManager>;
    SceneGameProgressManager();

    struct Waiting {
        tessel::Handle<const tessel::Trackable> who;
        WithText withText;
        std::string message;
    };

    void onUpdate(float deltaTime);
    std::string messageToShow() const;

    std::vector<Waiting> waiting_;
    float totalTime_ = 0;  // since it came
    ImageItem logo_;
    ImageItem ring_;
    Ref<TesselTextFieldJXObject> textComment_;
};

}  // namespace wrenholt
