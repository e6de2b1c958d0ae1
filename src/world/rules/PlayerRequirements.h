#pragma once

#include "rules/amounts/Amount.h"
#include "rules/requirements/RequirementObserver.h"

namespace game {

class Research;

// Rules that read the player profile: research, trader slots, the inbox, purchases and time.

class ResearchRequirement : public Requirement {
 public:
    explicit ResearchRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    Research& GetResearch(const IEntity* entity) const;

 private:
    std::string _research;
};

class ResearchRequirementObserver : public RequirementObserver<ResearchRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override;
    void Detach() override;

 private:
    void OnBuy(Research&) { CallCompleted(); }
    void OnClear(Research&) { CallIncompleted(); }

    Handle<Research> _research;
};

/// Some slot has a trader.
class TraderRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
};

/// The inbox holds this item and it can still be taken.
class InboxItemExistsRequirement : public Requirement {
 public:
    explicit InboxItemExistsRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _itemId;
};

/// At least one purchase was delivered.
class TransactionsRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
};

/// At least `Time` seconds have passed since some moment in the profile.
class ElapsedTimeRequirement : public Requirement {
 public:
    explicit ElapsedTimeRequirement(const NodePtr& node);
    double Time() const { return _time; }

 protected:
    bool HasElapsedSince(double ts) const;

 private:
    double _time;
};

class FirstEnterElapsedTimeRequirement : public ElapsedTimeRequirement {
 public:
    using ElapsedTimeRequirement::ElapsedTimeRequirement;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
};

class LastTransactionElapsedTimeRequirement : public ElapsedTimeRequirement {
 public:
    using ElapsedTimeRequirement::ElapsedTimeRequirement;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
};

/// The server time lies in a window, both ends included.
class TsIntervalRequirement : public Requirement {
 public:
    explicit TsIntervalRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

    double TsStart() const { return _tsStart; }
    double TsEnd() const { return _tsEnd; }

 private:
    double _tsStart, _tsEnd;
};

/// The server time of the first launch, not a duration: offers add their length to it to get their end.
class FirstEnterElapsedTimeAmount : public Amount {
 public:
    using Amount::Amount;
    double Generate(const IEntity* entity, const IArguments* arguments) const override;
};

}  // namespace game
