/*
 * Declares observers that give an amount's value for one entity: one follows a live resource, the
 * other holds a number fixed at construction.
 */
#pragma once

#include "rules/IAmountObserver.h"
#include "rules/IResource.h"

namespace game {

class ResourceAmountObserver : public IAmountObserver {
 public:
    ResourceAmountObserver(const IEntity& entity, const IAmount& amount);

    void Attach() override;
    void Detach() override;
    // Reads the resource itself, so the value is current even while detached.
    double Get() const override { return _resource->Amount(); }

 private:
    void OnAmountChanged(IResource&, double, double value) { Changed.Raise(*this, value); }

    Handle<IResource> _resource;
};

/// A constant never raises.
class SingleAmountObserver : public IAmountObserver {
 public:
    SingleAmountObserver(const IEntity& entity, const IAmount& amount);

    void Attach() override {}
    void Detach() override {}
    double Get() const override { return _value; }

 private:
    double _value;
};

}  // namespace game
