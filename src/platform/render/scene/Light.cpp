/*
 * Reads a light's settings from its fields and keeps it registered with the world's renderer while
 * enabled, so a disabled light is no longer known there.
 */
#include "platform/render/scene/Light.h"

#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace platform {

void Light::Read(Fields& fields) {
    fields.Choice("type", type, {"directional", "point"});
    fields.Get("color", color);
    fields.Get("intensity", intensity);
    fields.Get("range", range);
    fields.Get("flicker", flicker);
}

void Light::OnEnable() { GetWorld().Single<Renderer>().Add(this); }
void Light::OnDisable() { GetWorld().Single<Renderer>().Remove(this); }

}  // namespace platform
