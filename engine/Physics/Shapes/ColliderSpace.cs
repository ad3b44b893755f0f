/*
 * Keeps active colliders findable by ray and by box. A collider waits in `_unsettled` until it has
 * rested, then `Settle` puts it in a bounding-box tree, and a later movement takes it out again.
 * Its own fields record where it is: `Leaf` is -1 while it waits and `Slot` is then its index in
 * `_unsettled`, otherwise `Slot` is its index in the `Colliders` list of tree `TreeIndex`. Queries
 * call `Prepare` to empty an overlong waiting list, test the waiting colliders one by one, then
 * search the trees that the mask and flags allow. `Add` has to come before `Moved` and `Remove`,
 * which rely on these fields.
 */
namespace Korvanth.Engine;

/// <summary>
/// All active colliders for queries. Resting ones are in a tree for each layer. Moving and newly enabled ones are tested separately, which
/// makes it fast to enable hit boxes for a single shot.
/// </summary>
internal sealed class ColliderSpace
{
    private static readonly PerApp<ColliderSpace> _current = new(() => new ColliderSpace());

    public static ColliderSpace Current => _current.Value;

    /// <summary>With more new colliders than this, a query adds them to the trees first.</summary>
    private const int MostUnsettled = 64;

    /// <summary>Colliders enter a tree after this number of steps without movement. Those of walking people stay outside.</summary>
    private const int StepsOfRest = 6;

    /// <summary>
    /// Two trees for each of 32 layers, solids at even and triggers at odd indices: layer 3 has 6
    /// and 7. A tree is created when its first collider settles.
    /// </summary>
    private readonly Tree?[] _trees = new Tree?[64];
    private readonly List<Collider> _unsettled = [];
    private int _now;

    private sealed class Tree
    {
        public readonly BoxTree Boxes = new();
        public readonly List<Collider> Colliders = [];
        /// <summary>
        /// Indices of the null holes in `Colliders`, reused by `PutIn` so that the list does not
        /// grow with each movement.
        /// </summary>
        public readonly Stack<int> Free = new();
    }

    public void Add(Collider collider)
    {
        collider.Leaf = -1;
        collider.MovedAt = _now;
        collider.Slot = _unsettled.Count;
        _unsettled.Add(collider);
    }

    public void Remove(Collider collider)
    {
        if (collider.Leaf >= 0)
        {
            TakeOut(collider);
            return;
        }
        // The last collider fills the gap, so removal needs no shifting. `Slot` is cleared at the
        // end because the removed collider may itself be the last one.
        var last = _unsettled[^1];
        _unsettled[collider.Slot] = last;
        last.Slot = collider.Slot;
        _unsettled.RemoveAt(_unsettled.Count - 1);
        collider.Slot = -1;
    }

    public void Moved(Collider collider)
    {
        if (collider.Leaf < 0)
        {
            collider.MovedAt = _now;
            return;
        }
        TakeOut(collider);
        Add(collider);
    }

    private void TakeOut(Collider collider)
    {
        // Uses the stored index, since layer or trigger flag may have changed after the collider
        // was put in. The slot becomes null rather than being removed, which keeps the slots of
        // the others valid.
        var tree = _trees[collider.TreeIndex]!;
        tree.Boxes.Remove(collider.Leaf);
        tree.Colliders[collider.Slot] = null!;
        tree.Free.Push(collider.Slot);
        collider.Leaf = collider.Slot = -1;
    }

    /// <summary>Called once per physics step. Colliders that have not moved for a while are added to the trees.</summary>
    public void Settle()
    {
        _now++;
        // The comparison is strict: a collider that moved at step 10 is still waiting at step 16
        // (10 < 10 fails) and settles at step 17.
        Settle(_now - StepsOfRest);
    }

    private void Settle(int movedBefore)
    {
        var due = 0;
        foreach (var collider in _unsettled)
            if (collider.MovedAt < movedBefore)
                due++;
        if (due == 0)
            return;
        // When a whole level is loaded, building new trees is faster.
        if (due > MostUnsettled)
        {
            for (int i = 0; i < _trees.Length; i++)
                Rebuild(i, movedBefore);
            return;
        }
        // Runs backwards because `Remove` moves the last collider into slot i, and that one has
        // already been examined.
        for (int i = _unsettled.Count - 1; i >= 0; i--)
            if (_unsettled[i] is { } collider && collider.MovedAt < movedBefore)
            {
                Remove(collider);
                PutIn(collider);
            }
    }

    private static int IndexOf(Collider collider) => (collider.SceneObject.Layer & 31) * 2 + (collider.IsTrigger ? 1 : 0);

    private void PutIn(Collider collider)
    {
        collider.RefreshIfStale();
        collider.TreeIndex = IndexOf(collider);
        var tree = _trees[collider.TreeIndex] ??= new Tree();
        // A failed pop sets `Slot` to 0, so it is then set to the end of the list, where `Add`
        // makes room.
        if (!tree.Free.TryPop(out collider.Slot))
        {
            collider.Slot = tree.Colliders.Count;
            tree.Colliders.Add(collider);
        }
        tree.Colliders[collider.Slot] = collider;
        collider.Leaf = tree.Boxes.Add(collider.Slot, collider.Bounds);
    }

    private void Rebuild(int index, int movedBefore)
    {
        var members = new List<Collider>();
        for (int i = _unsettled.Count - 1; i >= 0; i--)
            if (_unsettled[i] is { } collider && collider.MovedAt < movedBefore && IndexOf(collider) == index)
            {
                members.Add(collider);
                Remove(collider);
            }
        if (members.Count == 0)
            return;
        var tree = _trees[index] ??= new Tree();
        // The colliders already in the tree are built in again with the new ones. Leaving out the
        // holes renumbers the slots, so slot, leaf and tree index are written anew for all members
        // below.
        members.AddRange(tree.Colliders.Where(static c => c is not null));
        tree.Colliders.Clear();
        tree.Free.Clear();
        var boxes = new Box[members.Count];
        var leaves = new int[members.Count];
        for (int i = 0; i < members.Count; i++)
        {
            members[i].RefreshIfStale();
            boxes[i] = members[i].Bounds;
        }
        tree.Boxes.Build(boxes, leaves);
        for (int i = 0; i < members.Count; i++)
            (members[i].Slot, members[i].Leaf, members[i].TreeIndex) = (i, leaves[i], index);
        tree.Colliders.AddRange(members);
    }

    private void Prepare()
    {
        // The limit `int.MaxValue` makes recently moved colliders due as well. As more than 64 are
        // waiting, this takes the rebuilding path.
        if (_unsettled.Count > MostUnsettled)
            Settle(int.MaxValue);
    }

    /// <summary>
    /// A shift of an int uses the low five bits of its count, so layer 33 tests bit 1, in agreement
    /// with `IndexOf`.
    /// </summary>
    private static bool IsWanted(Collider collider, int mask, bool triggers) =>
        (mask & 1 << collider.SceneObject.Layer) != 0 && (triggers || !collider.IsTrigger);

    public Collider? Ray(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal, int mask, bool triggers)
    {
        Prepare();
        // Starts with the caller's normal, so that it comes back unchanged if nothing is hit. The
        // same eye serves both the waiting colliders and the trees.
        var eye = new RayEye(from, direction) { Normal = normal };
        var inverse = BoxTree.Inverse(direction);
        foreach (var collider in _unsettled)
        {
            if (!IsWanted(collider, mask, triggers))
                continue;
            var box = collider.Bounds;
            // The cheap box test comes before the exact one. A result of `float.MaxValue` means
            // that the box is not entered within reach.
            if (BoxTree.Entry(box.Min, box.Max, from, inverse, reach) < float.MaxValue)
                eye.See(collider, ref reach);
        }
        for (int i = 0; i < _trees.Length; i++)
            if (_trees[i] is { } tree && (mask & 1 << (i >> 1)) != 0 && (triggers || (i & 1) == 0))
            {
                // The trees report slot numbers, which have a meaning only in the list of the tree
                // being searched.
                eye.Colliders = tree.Colliders;
                tree.Boxes.OnRay(from, direction, 0, ref reach, ref eye);
            }
        normal = eye.Normal;
        return eye.Hit;
    }

    private struct RayEye(Vector3 from, Vector3 direction) : BoxTree.IOnRay
    {
        public List<Collider> Colliders = null!;
        public Vector3 Normal;
        public Collider? Hit;

        public void See(int thing, ref float reach) => See(Colliders[thing], ref reach);

        public void See(Collider collider, ref float reach)
        {
            // Relies on a hit shortening `reach`: a later collider then has to be nearer to
            // replace `Hit`, so the last hit is the nearest.
            if (collider.Ray(from, direction, ref reach, ref Normal))
                Hit = collider;
        }
    }

    /// <summary>Adds all colliders whose bounding boxes touch this box.</summary>
    /// <param name="solids">False for triggers only.</param>
    public void Find(in Box box, int mask, bool triggers, List<Collider> into, bool solids = true)
    {
        Prepare();
        foreach (var collider in _unsettled)
        {
            if (!IsWanted(collider, mask, triggers) || !solids && !collider.IsTrigger)
                continue;
            var bounds = collider.Bounds;
            if (BoxTree.Meet(box.Min, box.Max, bounds.Min, bounds.Max))
                into.Add(collider);
        }
        // The list `into` is not cleared, and the shapes themselves are not tested here, so exact
        // tests are up to the caller.
        for (int i = 0; i < _trees.Length; i++)
            if (_trees[i] is { } tree && (mask & 1 << (i >> 1)) != 0 && ((i & 1) == 0 ? solids : triggers))
            {
                var eye = new BoxEye(tree.Colliders, into);
                tree.Boxes.InBox(box, ref eye);
            }
    }

    private readonly struct BoxEye(List<Collider> colliders, List<Collider> found) : BoxTree.IInBox
    {
        public void See(int thing) => found.Add(colliders[thing]);
    }
}
