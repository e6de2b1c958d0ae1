/*
 * Supplies the concrete collections for foundations or walls and for furniture. Loading a save and
 * adding a new piece both end in Build: gradeable pieces are one fixed class, while furniture is
 * made by the factory from its type.
 */
#include "builder/model/Buildings.h"

namespace game {

GradeableBuildings::GradeableBuildings(const Descriptions<IGradeableBuildingDescription>& descriptions,
                                       const ITsNow& tsNow, const NodePtr& save)
    : Buildings(descriptions, tsNow) {
    // Load has to run here: BuildItem calls Build, which is still pure virtual while the base
    // constructor runs.
    Load(save);
}

Owned<GradeableBuilding> GradeableBuildings::Build(const IGradeableBuildingDescription& description,
                                                   const NodePtr& save) const {
    return MakeOwned<GradeableBuilding>(description.Id(), description, save);
}

FurnitureBuildings::FurnitureBuildings(const Descriptions<IFurnitureBuildingDescription>& descriptions,
                                       const ITsNow& tsNow, const NodePtr& save)
    : Buildings(descriptions, tsNow) {
    Load(save);
}

int FurnitureBuildings::CountFurniture(const IFurnitureBuildingDescription& description) const {
    // The lookup is by description id, so this counts pieces of one description, whereas Get
    // gathers all those of one type.
    return static_cast<int>((*this)[description.Id()].size());
}

std::vector<IFurnitureBuilding*> FurnitureBuildings::Get(std::string_view type) const {
    std::vector<IFurnitureBuilding*> pieces = Items();
    std::erase_if(pieces, [&](const IFurnitureBuilding* it) { return it->Description().Type() != type; });
    return pieces;
}

Owned<IFurnitureBuilding> FurnitureBuildings::Build(const IFurnitureBuildingDescription& description,
                                                    const NodePtr& save) const {
    // The type selects the class, so each type in the design data needs an IFurnitureBuilding
    // variant under the same key.
    return FactoryManager::Factory().Build<IFurnitureBuilding>(description.Type(), description.Id(),
                                                               description, TsNow(), save);
}

}  // namespace game
