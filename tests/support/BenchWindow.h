#pragma once

#include "platform/render/Window.h"
#include "platform/resources/Resources.h"

#include <sstream>

namespace bench {

/// Opens the one window of a benchmark program, 1280 x 720. It is never closed, because cached textures and
/// meshes belong to its context.
class SharedWindow {
 public:
    SharedWindow() { EmptyMegabytes(); }

    /// Resident memory beyond what the process had with the empty window.
    static double ExtraMegabytes() { return ResidentMegabytes() - EmptyMegabytes(); }

 private:
    static double ResidentMegabytes() {
        std::istringstream pages(platform::ReadFile("/proc/self/statm").value());
        double all = 0, resident = 0;
        pages >> all >> resident;
        return resident * 4096 / 1e6;
    }

    static double EmptyMegabytes() {
        static const double megabytes = [] {
            (new platform::Window("bench", 1280, 720))->Swap();
            return ResidentMegabytes();
        }();
        return megabytes;
    }
};

}  // namespace bench
