/*
 * Connects the type keys and design-data sections of the base to the classes that implement them.
 * The factory overload maps a key such as "workbench" to one class in each family, and the
 * References overload gives each section the function that builds it. The two meet at run time:
 * the type of a furniture description is the key by which FurnitureBuildings asks the factory for
 * the piece. The keys must therefore be registered before pieces are built from the data.
 */
#include "builder/model/RegisterBuilderModel.h"

#include "builder/model/GradeDescription.h"
#include "builder/model/StructureViews.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/prebuilt/FurnitureInitializers.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "builder/model/workbench/WorkbenchSkipTimerDescription.h"
#include "design/Factory.h"
#include "design/References.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterFoundamentChecker(FactoryBuilder& factory);
void RegisterBuilderRewards(FactoryBuilder& factory);

namespace {

/// A furniture kind has the same key in four families.
template <class TDescription, class TBuilding, class TLocationDescription, class TInitializer>
void AddFurnitureKind(FactoryBuilder& factory, std::string_view key) {
    factory.AddVariant<IFurnitureBuildingDescription, TDescription>(key);
    // This key must equal the Type() of the description, because FurnitureBuildings::Build looks
    // the class up by it.
    factory.AddVariant<IFurnitureBuilding, TBuilding>(key);
    factory.AddVariant<IBuildingFurnitureLocationDescription, TLocationDescription>(key);
    factory.AddVariant<IFurnitureInitializer, TInitializer>(key);
}

}  // namespace

void RegisterBuilderModel(FactoryBuilder& factory) {
    // The classes go in the order description, building, location description, initializer. A new
    // furniture kind needs all four under one key.
    AddFurnitureKind<ContainerFurnitureBuildingDescription, ContainerFurnitureBuilding,
                     ContainerBuildingFurnitureLocationDescription, ContainerFurnitureInitializer>(
        factory, "container");
    AddFurnitureKind<DecorationFurnitureBuildingDescription, DecorationFurnitureBuilding,
                     DecorationBuildingFurnitureLocationDescription, DecorationFurnitureInitializer>(
        factory, "decoration");
    AddFurnitureKind<WorkbenchFurnitureBuildingDescription, WorkbenchFurnitureBuilding,
                     WorkbenchBuildingFurnitureLocationDescription, WorkbenchFurnitureInitializer>(
        factory, "workbench");
    AddFurnitureKind<CollectionFurnitureBuildingDescription, CollectionFurnitureBuilding,
                     CollectionBuildingFurnitureLocationDescription, CollectionFurnitureInitializer>(
        factory, "collection");
    AddFurnitureKind<SpawnPointFurnitureBuildingDescription, SpawnPointFurnitureBuilding,
                     SpawnPointBuildingFurnitureLocationDescription, SpawnPointFurnitureInitializer>(
        factory, "spawn_point");

    // The description and the workbench of a kind share a key, so a new kind needs an entry in
    // both families.
    factory.AddVariant<IWorkbenchDescription, WorkbenchDescription>("regular");
    factory.AddVariant<IWorkbenchDescription, FuelWorkbenchDescription>("fuel");
    factory.AddVariant<IWorkbench, RegularWorkbench>("regular");
    factory.AddVariant<IWorkbench, FuelWorkbench>("fuel");
    factory.AddVariant<IWorkbenchSkipTimerDescription, WorkbenchSkipTimerDescription>("default");
    factory.AddVariant<IWorkbenchSkipTimerDescription, TableWorkbenchSkipTimerDescription>("table");

    RegisterFoundamentChecker(factory);
    RegisterBuilderRewards(factory);
}

void RegisterBuilderModel(References& design) {
    design.GradesViews.BuildWith(CreateView);
    design.FurnitureViews.BuildWith(CreateView);
    design.CollectionViews.BuildWith(CreateView);
    design.Grades.BuildWith(CreateDescriptions);
    // Foundations and walls use the same function and the same class; they differ only in the
    // section that their entries come from.
    constexpr auto CreateGradeables =
        CreateInjectedDescriptions<IGradeableBuildingDescription, GradeableBuildingDescription>;
    // These descriptions look their grades up through References::Instance().Grades(), so that
    // section must be available when either of these two is built.
    design.BuilderFoundaments.BuildWith(CreateGradeables);
    design.BuilderWalls.BuildWith(CreateGradeables);
    // Sections built with CreateTypedDescriptions are those whose classes are registered under
    // several keys in the factory overload. A section with a single class names it here through
    // CreateInjectedDescriptions and needs no key.
    design.BuilderFurnitures.BuildWith(CreateTypedDescriptions);
    design.WorkbenchSkipTimers.BuildWith(CreateTypedDescriptions);
    design.WorkbenchRecipes.BuildWith(
        CreateInjectedDescriptions<IWorkbenchRecipeDescription, WorkbenchRecipeDescription>);
    design.Workbenches.BuildWith(CreateTypedDescriptions);
    design.BuilderCollections.BuildWith(
        CreateInjectedDescriptions<IBuildingCollectionDescription, BuildingCollectionDescription>);
}

}  // namespace game
