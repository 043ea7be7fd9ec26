// The model of a flat object, which stands upright on the estate and casts no shadow.
#pragma once

#include "display/models/object_base_model.h"

namespace wrenholt {

class TesselObjectBaseModel2D final : public ObjectBaseModel {
public:
    using ObjectBaseModel::ObjectBaseModel;

protected:
    friend class ObjectBaseModel;

    std::shared_ptr<ObjectBaseModel> clone() const override {
        return std::make_shared<TesselObjectBaseModel2D>(view()->clone().as<WorldJXObject>(), id(), meta());
    }
    std::string_view selectorKey() const override { return "spriteSelector"; }
};

}  // namespace wrenholt
