/*
 * Finds overlaps between colliders of bodies and nearby colliders where at least one is a trigger,
 * and calls the hooks of both objects. Look searches around one collider and stamps each
 * overlapping pair with the number of the current report. Pairs with an older stamp have
 * separated. Hooks run after the search, in the order enter, stay, leave.
 */
namespace Korvanth.Engine;

/// <summary>
/// Notifies objects when something enters a trigger, stays in it and leaves it. At least one of both must belong to a body.
/// </summary>
internal sealed class TriggerReports
{
    /// <summary>
    /// Maps each touching pair to the report in which it was last seen. A pair first seen in report
    /// 5 enters and stays in 5, stays in 6, and leaves in 7 if it is not found there.
    /// </summary>
    private readonly Dictionary<(Collider, Collider), int> _inside = [];
    private readonly List<(Collider, Collider)> _entered = [];
    private readonly List<(Collider, Collider)> _staying = [];
    private readonly List<(Collider, Collider)> _left = [];
    private readonly List<Collider> _near = [];
    private ConvexList _pieces;
    private ConvexList _otherPieces;
    private int _now;

    public void Report(List<BodyPart> bodies)
    {
        _now++;
        foreach (var body in bodies)
            if (body.Body.DetectCollisions)
                foreach (var collider in body.Colliders)
                    if (collider.IsAttached)
                        Look(collider);
        foreach (var (pair, seen) in _inside)
            if (seen != _now)
                _left.Add(pair);
        Tell(_entered, static (c, other) => c.OnTriggerEnter(other));
        Tell(_staying, static (c, other) => c.OnTriggerStay(other));
        // Removed before the leave hooks run, so a pair that meets again later counts as new.
        foreach (var pair in _left)
            _inside.Remove(pair);
        Tell(_left, static (c, other) => c.OnTriggerLeave(other));
    }

    private void Look(Collider collider)
    {
        _near.Clear();
        var box = collider.Bounds;
        // A trigger also looks for solid colliders, while a solid one needs only triggers.
        ColliderSpace.Current.Find(box, LayerTable.MetBy(collider.SceneObject.Layer), true, _near, solids: collider.IsTrigger);
        foreach (var other in _near)
        {
            if (!collider.IsTrigger && !other.IsTrigger || other.Part?.Owner is { } owner && ReferenceEquals(owner, collider.Part?.Owner))
                continue;
            // Without a listener on either side, the exact shape test would be wasted.
            if (!Hooks.HasTriggers(collider) && !Hooks.HasTriggers(other))
                continue;
            // Two bodies can find each other from both sides. The stored order is kept, so that
            // the pair is counted once per report.
            var pair = _inside.ContainsKey((other, collider)) ? (other, collider) : (collider, other);
            if (_inside.TryGetValue(pair, out var seen) && seen == _now || !Meet(collider, other, box))
                continue;
            if (!_inside.ContainsKey(pair))
                _entered.Add(pair);
            _staying.Add(pair);
            _inside[pair] = _now;
        }
    }

    private bool Meet(Collider one, Collider other, in Box box)
    {
        _pieces.Clear();
        _otherPieces.Clear();
        // Each collider gathers only its pieces near the other's bounds, and one meeting pair of
        // pieces is enough.
        other.Gather(box, ref _otherPieces);
        one.Gather(other.Bounds, ref _pieces);
        foreach (ref readonly var a in _pieces.Items)
        foreach (ref readonly var b in _otherPieces.Items)
            if (a.Meets(b))
                return true;
        return false;
    }

    private static void Tell(List<(Collider, Collider)> pairs, Action<Component, Collider> hook)
    {
        foreach (var (one, other) in pairs)
        {
            // Checked right before each call, because an earlier hook may have destroyed a
            // collider.
            if (!one.IsGone)
                Hooks.Call(one.SceneObject, other, hook);
            if (!other.IsGone)
                Hooks.Call(other.SceneObject, one, hook);
        }
        pairs.Clear();
    }
}
