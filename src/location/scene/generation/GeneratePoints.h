#pragma once

#include "design/Namespace.h"
#include "platform/scene/Component.h"

namespace platform {
class LineRenderer;
}

namespace game {

/// Lays a line out as a parabola. No shipped scene uses it.
class GeneratePoints : public Component {
 public:
    void Read(Fields& fields) override;
    void GenerateLine();

    Handle<LineRenderer> Line;
};

}  // namespace game
