/*
 * Builds each resource through the factory by its design type and hands it its own part of the
 * save. It then forwards the resource's Changed event and embeds its live node, so the collection
 * serializes as one tree.
 */
#include "rules/resources/ResourceCollection.h"

#include "design/Factory.h"

namespace game {

ResourceCollection::ResourceCollection(const NodePtr& design, const NodePtr& save)
    : Table(design,
            [&](const std::string& id, const NodePtr& node) {
                return FactoryManager::Factory().Build<IResource>(
                    RawNodeExtension::GetString(node, "type", ""), id, node,
                    RawNodeExtension::TryGetNode(save, id));
            }),
      _node(Size()) {
    for (const auto& [id, resource] : *this) {
        resource->Changed.Add<&ResourceCollection::OnResourceChanged>(this);
        _node.Embed(id, *resource);
    }
}

}  // namespace game
