// Tree nodes that move the owner. Each queues one movement action and then watches it.

#include "actors/actions/movement/FollowActions.h"
#include "actors/actions/movement/MovePathAction.h"
#include "actors/actions/movement/Steering.h"
#include "ai/AiQueries.h"
#include "ai/IPointOfInterest.h"
#include "ai/tree/BehaviourTreeNode.h"
#include "design/GameContext.h"
#include "location/model/BushObjectModel.h"
#include "location/model/LocationDescription.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"

namespace game {
namespace {

// Base of the nodes that walk. A subclass decides in `Run` whether to start, then hands an action
// to `Queue` or a path to `Walk`. From there the owner's action list does the moving, and the node
// only looks at `_queued` and at that list. While the list holds an action and `_queued` is false,
// the subclasses start nothing of their own.
template <class T>
class MovingTreeNode : public BehaviourTreeNode<T> {
 public:
    using BehaviourTreeNode<T>::BehaviourTreeNode;
    // Forgets the action without cancelling it. If it is still in the list at the next `Run`, it
    // counts as a foreign one and blocks a new walk until it is gone.
    void Init() override { _queued = false; }

 protected:
    EBehaviourTreeNodeResult Queue(CharacterModel& owner, Owned<EntityAction> action) {
        // Set before the action is added, because `OnQueue` may attach a handler that clears the
        // flag when the action ends. Set afterwards, it would undo that for an action that ended
        // during `Add`.
        _queued = true;
        action->Init();
        // Has to come before the move below, while `action` still holds the object.
        OnQueue(*action);
        owner.Actions().Add(std::move(action));
        return EBehaviourTreeNodeResult::RUNNING;
    }
    /// Fails for an empty path.
    EBehaviourTreeNodeResult Walk(CharacterModel& owner, std::vector<Vector3> path, float speedModifier) {
        if (path.empty()) return EBehaviourTreeNodeResult::FAIL;
        return Queue(owner, MakeOwned<MovePathAction>(owner, std::move(path), speedModifier));
    }

    /// It has queued its action since `Init`; the action may be over by now.
    bool _queued = false;

 private:
    // A hook for attaching handlers before the owner gets the action. `CirclingTreeNode` uses it
    // to learn when its walk is over.
    virtual void OnQueue(EntityAction&) {}
};

struct FollowTargetBehaviourTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit FollowTargetBehaviourTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), SpeedModifier(Raw::GetFloat(node, "speed_modifier", 1)) {}
    const float SpeedModifier;
};

// The constant has the same name as the field of the other follow description, so `FollowTreeNode`
// can read `_description.SpeedModifier` from either. Design data cannot change it here.
struct StraightFollowTargetBehaviourTreeNodeDescription : BehaviourTreeNodeDescription {
    using BehaviourTreeNodeDescription::BehaviourTreeNodeDescription;
    static constexpr float SpeedModifier = 1;
};

/// Stays RUNNING after its action has ended: a transition has to restart it.
template <class Action, class T>
struct FollowTreeNode : MovingTreeNode<T> {
    using MovingTreeNode<T>::MovingTreeNode;
    using Result = EBehaviourTreeNodeResult;

    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        CharacterModel* target = GetTarget(player, location, owner);
        // The target is looked up on each run, so losing it gives FAIL even while the follow
        // action is still in the list. The second half refuses to add to actions that this node
        // did not queue.
        if (!target || (!owner.Actions().IsEmpty() && !this->_queued)) return Result::FAIL;
        // A squared distance is not below 0, so only identical positions count as arrival.
        // `_queued` is left as it is: if the target then moves off, a node that had queued its
        // action goes back to RUNNING without queueing another.
        if (SqrDistance(owner.Position(), target->Position()) <= 0) return Result::SUCCESS;
        // The action was given the target of the moment it was queued. If `GetTarget` later yields
        // another character, no new action follows until `Init`.
        if (this->_queued) return Result::RUNNING;
        // Compares addresses, so it is true only for the player's own character.
        const bool isPlayer = &owner == &player.Character();
        return this->Queue(owner,
                           MakeOwned<Action>(owner, *target, this->_description.SpeedModifier, isPlayer));
    }
};

using FollowTargetBehaviourTreeNode = FollowTreeNode<FollowAction, FollowTargetBehaviourTreeNodeDescription>;
using SimpleFollowTargetBehaviourTreeNode =
    FollowTreeNode<SimpleFollowAction, FollowTargetBehaviourTreeNodeDescription>;
using StraightFollowTargetBehaviourTreeNode =
    FollowTreeNode<StraightFollowAction, StraightFollowTargetBehaviourTreeNodeDescription>;

/// `Indent`: how far from the goal a path may end.
struct WalkTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit WalkTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Indent(Raw::GetFloat(node, "indent", 0.5f)),
          ExternalSpeedModifier(Raw::GetFloat(node, "speed_modifier", 1)) {}
    const float Indent;
    const float ExternalSpeedModifier;
};

struct MoveToPointOfInterestTreeNodeDescription : WalkTreeNodeDescription {
    explicit MoveToPointOfInterestTreeNodeDescription(const NodePtr& node)
        : WalkTreeNodeDescription(node), Key(Raw::GetId(node, "key", PointIds)) {}
    const std::string Key;
};

struct MoveToPointOfInterestTreeNode : MovingTreeNode<MoveToPointOfInterestTreeNodeDescription> {
    using MovingTreeNode::MovingTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // Read on each run, so the test below follows a point that has been stored anew. A path
        // that is already queued is not computed again.
        const Vector3 goal = Flattened(owner.Ai().GetPointOfInterest(_description.Key));
        // Comes before the other tests: an owner that stands exactly on the point gets SUCCESS
        // even while it has actions.
        if (goal == owner.Position()) return SUCCESS;
        if (_queued) return RUNNING;
        if (!owner.Actions().IsEmpty()) return FAIL;
        return Walk(owner, FindPath(owner.Position(), goal), _description.ExternalSpeedModifier);
    }

 private:
    // The one step in which this node and its direct variant differ. An empty result makes `Walk`
    // return FAIL, and as nothing was queued, the next update searches again.
    virtual std::vector<Vector3> FindPath(Vector3 source, Vector3 goal) const {
        return FindCompletePath(source, goal, _description.Indent);
    }
};

/// Ignores the navmesh, so it can walk off the map.
struct DirectMoveToPointOfInterestTreeNode : MoveToPointOfInterestTreeNode {
    using MoveToPointOfInterestTreeNode::MoveToPointOfInterestTreeNode;
    // Always two points, so `Walk` cannot fail on an empty path. `Indent` has no effect here.
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal) const override { return {source, goal}; }
};

struct RandomRadiusMoveBehaviourTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit RandomRadiusMoveBehaviourTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Radius(Raw::GetFloat(node, "radius", 0)),
          ExternalSpeedModifier(Raw::GetFloat(node, "speed_modifier", 1)) {}
    const float Radius;
    const float ExternalSpeedModifier;
};

struct RandomRadiusMoveBehaviourTreeNode : MovingTreeNode<RandomRadiusMoveBehaviourTreeNodeDescription> {
    using MovingTreeNode::MovingTreeNode;
    Result Run(Player&, LocationModel& location, CharacterModel& owner) override {
        // The list is asked before the flag. With actions present the answer is RUNNING if this
        // node has queued its walk since `Init`, otherwise FAIL. An empty list with the flag set
        // means that the walk is over, however it ended, and gives SUCCESS on each run until
        // `Init`. Only an empty list with the flag clear starts a walk.
        if (!owner.Actions().IsEmpty()) return _queued ? RUNNING : FAIL;
        if (_queued) return SUCCESS;
        // Clamped before the path search, so the goal may end up nearer to the owner than the
        // random offset alone would put it.
        const Vector3 goal =
            ClampToPlayableArea(location.Description(), owner.Position() + RandomOffset(_description.Radius));
        return Walk(owner, FindCompletePath(owner.Position(), goal), _description.ExternalSpeedModifier);
    }
};

/// Walks from one random point of a circle to the next, with a pause of "delay" in between.
template <class T>
class CirclingTreeNode : public MovingTreeNode<T>, public Tracked {
 public:
    using MovingTreeNode<T>::MovingTreeNode;
    using Result = EBehaviourTreeNodeResult;

    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // The pause between two walks. With a delay of 0.5 and a frame time of 0.25, two updates
        // return RUNNING and the third goes on. `_startDelay` stays set until a walk is queued,
        // but by then the elapsed time has reached the delay, so an attempt that finds no path is
        // repeated without another pause.
        if (_startDelay && _elapsedDelay < this->_description.Delay) {
            // On purpose one frame's time per AI update, not the AI period: "delay" is tuned against that.
            _elapsedDelay += GameContext::Current().FrameTime();
            return Result::RUNNING;
        }
        // Here the flag is cleared when the walk ends, so unlike in the other moving nodes it
        // means that the walk is still under way.
        if (this->_queued) return Result::RUNNING;
        if (!owner.Actions().IsEmpty()) return Result::FAIL;
        const std::optional<Vector3> goal = PickGoal(player, location, owner);
        if (!goal) return Result::SUCCESS;
        return this->Walk(owner, FindCompletePath(owner.Position(), *goal, this->_description.Indent),
                          this->_description.ExternalSpeedModifier);
    }

 protected:
    // The angle is random and the distance fixed: a draw of 0.25 turns the offset by 90 degrees
    // about the vertical axis, and its length stays `radius`.
    static Vector3 OnCircle(Vector3 center, float radius) {
        return Flattened(center) +
               FromEuler({0, Random::Shared().Float(0, 1) * 360, 0}) * Vector3(radius, 0, 0);
    }

 private:
    /// None when there is nothing to circle around.
    virtual std::optional<Vector3> PickGoal(Player& player, LocationModel& location,
                                            CharacterModel& owner) = 0;

    // Both events are watched, because either can be the end of the walk. Missing one would leave
    // `_queued` set and the node RUNNING until `Init`.
    void OnQueue(EntityAction& action) override {
        _startDelay = false;
        action.Completed.Add<&CirclingTreeNode::OnActionEnded>(this);
        action.Cleared.Add<&CirclingTreeNode::OnActionEnded>(this);
    }
    void OnActionEnded(EntityAction& action) {
        // Both handlers are removed at the first event, so one action cannot start the pause
        // twice.
        action.Completed.Remove<&CirclingTreeNode::OnActionEnded>(this);
        action.Cleared.Remove<&CirclingTreeNode::OnActionEnded>(this);
        this->_queued = false;
        _elapsedDelay = 0;
        _startDelay = true;
    }

    // False until a walk has ended, so the first one starts without a pause. `Init` does not touch
    // it, so a pause that has begun carries over.
    bool _startDelay = false;
    float _elapsedDelay = 0;
};

struct MoveToRandomPointwithinBushOfInterestTreeNodeDescription : WalkTreeNodeDescription {
    explicit MoveToRandomPointwithinBushOfInterestTreeNodeDescription(const NodePtr& node)
        : WalkTreeNodeDescription(node), Delay(Raw::GetFloat(node, "delay", 0)) {}
    // `CirclingTreeNode` reads this field by name, along with `Indent` and
    // `ExternalSpeedModifier`; a description for it needs all three.
    const float Delay;
};

struct MoveToRandomPointWithinBushOfInterestTreeNode
    : CirclingTreeNode<MoveToRandomPointwithinBushOfInterestTreeNodeDescription> {
    using CirclingTreeNode::CirclingTreeNode;
    std::optional<Vector3> PickGoal(Player&, LocationModel&, CharacterModel& owner) override {
        const std::vector<BushObjectModel*> bushes = owner.BushState().Bushes();
        // Has to precede the random pick, which is dereferenced at once. The empty result makes
        // `Run` report SUCCESS.
        if (bushes.empty()) return {};
        const BushObjectModel& bush = *Random::Shared().Pick(bushes);
        return OnCircle(bush.Position(), bush.Radius());
    }
};

struct MoveToRandomPointWithinTargetOfInterestTreeNodeDescription : WalkTreeNodeDescription {
    explicit MoveToRandomPointWithinTargetOfInterestTreeNodeDescription(const NodePtr& node)
        : WalkTreeNodeDescription(node),
          Delay(Raw::GetFloat(node, "delay", 0)),
          Radius(Raw::GetFloat(node, "radius", 0)) {}
    const float Delay;
    const float Radius;
};

struct MoveToRandomPointWithinTargetOfInterestTreeNode
    : CirclingTreeNode<MoveToRandomPointWithinTargetOfInterestTreeNodeDescription> {
    using CirclingTreeNode::CirclingTreeNode;
    std::optional<Vector3> PickGoal(Player& player, LocationModel& location, CharacterModel& owner) override {
        const CharacterModel* target = GetTarget(player, location, owner);
        if (!target) return {};
        // The circle may reach past the playable area, so the final goal can be nearer to the
        // target than `Radius`.
        return ClampToPlayableArea(location.Description(), OnCircle(target->Position(), _description.Radius));
    }
};

struct LookAtTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit LookAtTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), Point(BuildRule<IPointOfInterest>(node, "point")) {}
    const std::unique_ptr<const IPointOfInterest> Point;
};

struct LookAtTreeNode : BehaviourTreeNode<LookAtTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // The point is generated anew on each run, so the owner keeps turning after a moving point
        // only as long as this node is run.
        FaceTowards(owner, _description.Point->Generate(player, location, owner));
        return SUCCESS;
    }
};

}  // namespace

// The two bush and target kinds differ only in `PickGoal`, and the three follow kinds only in
// their action and description. A new variant needs its own line here to be usable from design
// data.
void RegisterMovementNodes(FactoryBuilder& factory) {
    AddKind<FollowTargetBehaviourTreeNode>(factory, "follow_target");
    AddKind<SimpleFollowTargetBehaviourTreeNode>(factory, "simple_follow_target");
    AddKind<StraightFollowTargetBehaviourTreeNode>(factory, "straight_follow_target");
    AddKind<MoveToPointOfInterestTreeNode>(factory, "move_to_point_of_interest");
    AddKind<DirectMoveToPointOfInterestTreeNode>(factory, "direct_move_to_point_of_interest");
    AddKind<RandomRadiusMoveBehaviourTreeNode>(factory, "random_radius_move");
    AddKind<MoveToRandomPointWithinBushOfInterestTreeNode>(factory, "move_to_random_point_within_bush");
    AddKind<MoveToRandomPointWithinTargetOfInterestTreeNode>(factory, "move_to_random_point_within_target");
    AddKind<LookAtTreeNode>(factory, "look_at_point");
}

}  // namespace game
