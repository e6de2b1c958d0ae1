#pragma once

#include "builder/model/GradeableBuilding.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "design/IndexedCollection.h"

namespace game {

/// The buildings of one grid, by the key that the grid's cells refer to. Each entry saves its building under
/// "building". A new building stands at (0, 0) when Added is raised; BuilderModel places it right after.
template <class T, class TDescription>
class Buildings : public IndexedCollection<T, const Descriptions<TDescription>*> {
    using Base = IndexedCollection<T, const Descriptions<TDescription>*>;

 public:
    using Base::Clear;
    using Base::Keys;
    std::vector<T*> Values() const { return Base::Items(); }
    /// An unknown key throws std::out_of_range.
    T& Item(std::string_view key) const {
        if (T* building = Base::GetItem(key)) return *building;
        throw std::out_of_range("no building has the key \"" + std::string(key) + "\"");
    }
    /// Returns the key.
    std::string AddItem(const TDescription& description) {
        return Base::AddItem(Build(description, JsonNode::Make()));
    }

 protected:
    Buildings(const Descriptions<TDescription>& descriptions, const ITsNow& tsNow)
        : Base(tsNow, &descriptions, "building") {}

 private:
    virtual Owned<T> Build(const TDescription& description, const NodePtr& save) const = 0;

    Owned<T> BuildItem(const std::string& descriptionId, const NodePtr& save) override {
        return Build((*Base::Context())[descriptionId], save);
    }
    const std::string& GetDescriptionId(const T& building) const override { return building.Id(); }
    const std::string& GetItemId(const T& building) const override { return building.Id(); }
    void AttachItem(T& building) override { building.Changed.template Add<&Buildings::OnChanged>(this); }
    void DetachItem(T& building) override { building.Changed.template Remove<&Buildings::OnChanged>(this); }
    void OnChanged(T&) { Base::CallChanged(); }
};

/// The foundations or the walls of a base.
class GradeableBuildings : public Buildings<GradeableBuilding, IGradeableBuildingDescription> {
 public:
    GradeableBuildings(const Descriptions<IGradeableBuildingDescription>& descriptions, const ITsNow& tsNow,
                       const NodePtr& save);

 private:
    Owned<GradeableBuilding> Build(const IGradeableBuildingDescription& description,
                                   const NodePtr& save) const override;
};

class FurnitureBuildings : public Buildings<IFurnitureBuilding, IFurnitureBuildingDescription> {
 public:
    FurnitureBuildings(const Descriptions<IFurnitureBuildingDescription>& descriptions, const ITsNow& tsNow,
                       const NodePtr& save);

    int CountFurniture(const IFurnitureBuildingDescription& description) const;
    /// The pieces of one kind, such as "spawn_point".
    std::vector<IFurnitureBuilding*> Get(std::string_view type) const;

 private:
    Owned<IFurnitureBuilding> Build(const IFurnitureBuildingDescription& description,
                                    const NodePtr& save) const override;
};

}  // namespace game
