// The model of a solid object. Its shadow and the worn ground under it are taken off its view, as the estate
// merges those of all objects; so are the beds that crops grow in, which are models themselves.
#pragma once

#include "display/models/object_base_model.h"

namespace wrenholt {

class TesselObjectBaseModel3D final : public ObjectBaseModel {
public:
    using ObjectBaseModel::ObjectBaseModel;
    ~TesselObjectBaseModel3D() override;

    // Finds the parts that have "shadow" and "dirt" in their names.
    void processModelOnce() override;

    Ref<IJXObject> bed() const override;
    // None for an empty name, and while the bed isn't loaded.
    void processBedModel(const std::string& bedName) override;

    Ref<WorldJXObject> createCustomShadow(float width, float height, float rotation, const Vec3& position,
                                          float scale) override;
    Ref<WorldJXObject> createCustomTerrain(float width, float height) override;

protected:
    friend class ObjectBaseModel;

    std::shared_ptr<ObjectBaseModel> clone() const override;
    std::string_view selectorKey() const override { return "meshSelector"; }
    void destroy() override;

private:
    Ref<WorldJXObject> takeOff(std::string_view partOfName, int layer);
    void releaseBed();

    Ref<WorldJXObject> generatedShadow_;
    Ref<WorldJXObject> generatedTerrainMark_;
    std::string bedName_;
    std::shared_ptr<ObjectBaseModel> bed_;
};

}  // namespace wrenholt
