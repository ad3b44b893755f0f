/*
 * Finds numbered objects by their bounding boxes, with a binary tree in two parallel arrays for
 * nodes and parents. Add and Remove change one leaf and refit the boxes up to the root, while
 * Build replaces everything by recursive division. OnRay and InBox skip subtrees whose box is
 * missed and report the remaining leaves to a struct that is passed by reference, so it can
 * collect results. A leaf index stays valid until that leaf is removed or Build is called.
 */
using System.Runtime.CompilerServices;

namespace Korvanth.Engine;

/// <summary>A bounding volume hierarchy for finding objects on a ray or in a box. The caller identifies its objects by numbers.</summary>
internal sealed class BoxTree
{
    /// <summary>Called for each object whose box the ray meets within its reach. It can shorten the ray.</summary>
    public interface IOnRay
    {
        void See(int thing, ref float reach);
    }

    public interface IInBox
    {
        void See(int thing);
    }

    private const int None = -1;

    /// <summary>A leaf has no right child. Its left child is the number of the object.</summary>
    private struct Node
    {
        public Vector3 Min;
        public int Left;
        public Vector3 Max;
        public int Right;
        public readonly bool IsLeaf => Right == None;
    }

    private Node[] _nodes = new Node[64];
    /// <summary>
    /// For a node that was given back, the entry is the next free node instead of the parent.
    /// </summary>
    private int[] _parents = new int[64];
    /// <summary>
    /// The number of slots handed out so far, including those that are free again.
    /// </summary>
    private int _used;
    private int _free = None;
    private int _root = None;

    /// <summary>Returns the leaf, which is needed for removing the object.</summary>
    public int Add(int thing, in Box box)
    {
        var leaf = Take();
        _nodes[leaf] = new Node
        {
            Min = box.Min,
            Max = box.Max,
            Left = thing,
            Right = None,
        };
        if (_root == None)
        {
            _root = leaf;
            _parents[leaf] = None;
            return leaf;
        }
        var sibling = BestSibling(box.Min, box.Max);
        var above = _parents[sibling];
        // The sibling keeps its index. The new pair takes its place under the old parent and holds
        // both leaf and sibling.
        var pair = Take();
        _nodes[pair] = new Node { Left = sibling, Right = leaf };
        _parents[pair] = above;
        _parents[sibling] = _parents[leaf] = pair;
        Replace(above, sibling, pair);
        // Computes the box of the pair and of its ancestors, so all links have to be in place
        // before.
        Fit(pair);
        return leaf;
    }

    public void Remove(int leaf)
    {
        // Read before Give, which overwrites the entry with the free chain.
        var pair = _parents[leaf];
        Give(leaf);
        if (pair == None)
        {
            _root = None;
            return;
        }
        // The sibling moves up into the place of the pair, so each inner node keeps exactly two
        // children.
        var sibling = _nodes[pair].Left == leaf ? _nodes[pair].Right : _nodes[pair].Left;
        var above = _parents[pair];
        _parents[sibling] = above;
        Replace(above, pair, sibling);
        Give(pair);
        Fit(above);
    }

    /// <summary>Replaces the whole tree, which results in a better one than adding objects one by one.</summary>
    /// <param name="leaves">Receives the leaf of each object.</param>
    public void Build(ReadOnlySpan<Box> boxes, Span<int> leaves)
    {
        // Leaf indexes from before this point are no longer valid.
        _used = 0;
        _free = None;
        _root = None;
        if (boxes.Length == 0)
            return;
        var order = new int[boxes.Length];
        for (int i = 0; i < order.Length; i++)
            order[i] = i;
        // A tree of n leaves has n − 1 inner nodes, so 5 objects take 9 slots. Take therefore
        // never resizes while Split runs.
        Array.Resize(ref _nodes, Math.Max(64, boxes.Length * 2));
        Array.Resize(ref _parents, _nodes.Length);
        _root = Split(order, boxes, leaves);
        _parents[_root] = None;
    }

    /// <summary>
    /// Reorders its part of the list in place and returns the subtree's root, whose parent entry
    /// the caller sets. The recursion ends because Partition never leaves a side empty.
    /// </summary>
    private int Split(Span<int> things, ReadOnlySpan<Box> boxes, Span<int> leaves)
    {
        var node = Take();
        if (things.Length == 1)
        {
            var box = boxes[things[0]];
            _nodes[node] = new Node
            {
                Min = box.Min,
                Max = box.Max,
                Left = things[0],
                Right = None,
            };
            leaves[things[0]] = node;
            return node;
        }
        var middle = Partition(things, boxes);
        var left = Split(things[..middle], boxes, leaves);
        var right = Split(things[middle..], boxes, leaves);
        _parents[left] = _parents[right] = node;
        _nodes[node] = new Node { Left = left, Right = right };
        Enclose(node);
        return node;
    }

    /// <summary>Divides the objects by the surface area heuristic.</summary>
    private static int Partition(Span<int> things, ReadOnlySpan<Box> boxes)
    {
        // Centres are sorted into 12 slots per axis, so only the 11 borders between them are
        // compared as cuts.
        const int slots = 12;
        Vector3 low = new(float.MaxValue),
            high = new(float.MinValue);
        foreach (var thing in things)
        {
            low = Vector3.Min(low, boxes[thing].Center);
            high = Vector3.Max(high, boxes[thing].Center);
        }
        var (best, axis, cut) = (float.MaxValue, -1, 0f);
        Span<Vector3> mins = stackalloc Vector3[slots],
            maxs = stackalloc Vector3[slots];
        Span<int> counts = stackalloc int[slots];
        // Two objects need no search, because the halving at the end puts one on each side.
        for (int a = 0; a < 3 && things.Length > 2; a++)
        {
            var width = high[a] - low[a];
            // Centres this close together cannot be divided usefully, and a width of 0 would
            // divide by zero.
            if (width < 1e-4f)
                continue;
            mins.Fill(new(float.MaxValue));
            maxs.Fill(new(float.MinValue));
            counts.Clear();
            foreach (var thing in things)
            {
                // With low 0 and width 6, a centre at 3 gets slot 6. The highest centre would get
                // slot 12 and is put into 11.
                var slot = Math.Min(slots - 1, (int)((boxes[thing].Center[a] - low[a]) / width * slots));
                mins[slot] = Vector3.Min(mins[slot], boxes[thing].Min);
                maxs[slot] = Vector3.Max(maxs[slot], boxes[thing].Max);
                counts[slot]++;
            }
            for (int s = 1; s < slots; s++)
            {
                var cost = Cost(mins[..s], maxs[..s], counts[..s]) + Cost(mins[s..], maxs[s..], counts[s..]);
                if (cost < best)
                    (best, axis, cut) = (cost, a, low[a] + width * s / slots);
            }
        }
        var middle = 0;
        // Swaps the objects below the cut to the front; middle counts them.
        if (axis >= 0)
            for (int i = 0; i < things.Length; i++)
                if (boxes[things[i]].Center[axis] < cut)
                {
                    (things[i], things[middle]) = (things[middle], things[i]);
                    middle++;
                }
        // Without a usable cut the list is halved in its present order: 5 objects become 2 and 3.
        return middle == 0 || middle == things.Length ? things.Length / 2 : middle;
    }

    private static float Cost(ReadOnlySpan<Vector3> mins, ReadOnlySpan<Vector3> maxs, ReadOnlySpan<int> counts)
    {
        Vector3 min = new(float.MaxValue),
            max = new(float.MinValue);
        var count = 0;
        for (int i = 0; i < counts.Length; i++)
            if (counts[i] > 0)
            {
                min = Vector3.Min(min, mins[i]);
                max = Vector3.Max(max, maxs[i]);
                count += counts[i];
            }
        // An empty side gets a high cost that is still finite when two of them are added.
        return count == 0 ? float.MaxValue / 4 : count * Surface(min, max);
    }

    /// <summary>
    /// Reach is measured in lengths of direction, and rim enlarges each box on all sides. The
    /// nearer child is visited first, so that an early hit shortens reach and rules out more of the
    /// tree.
    /// </summary>
    public void OnRay<T>(Vector3 from, Vector3 direction, float rim, ref float reach, ref T eye)
        where T : struct, IOnRay
    {
        if (_root == None)
            return;
        var inverse = Inverse(direction);
        var grow = new Vector3(rim);
        // Each step down leaves at most one node waiting, so the space needed depends on the
        // depth, not on the number of objects.
        Span<int> open = stackalloc int[128];
        Span<float> entries = stackalloc float[128];
        var count = 0;
        var node = _root;
        var nodes = _nodes;
        // The loop only tests children, so the root is tested here.
        if (Entry(nodes[node], from, inverse, grow, reach) == float.MaxValue)
            return;
        while (true)
        {
            ref readonly var n = ref nodes[node];
            if (n.IsLeaf)
                eye.See(n.Left, ref reach);
            else
            {
                var (near, far) = (n.Left, n.Right);
                var (a, b) = (Entry(nodes[near], from, inverse, grow, reach), Entry(nodes[far], from, inverse, grow, reach));
                if (b < a)
                    (near, far, a, b) = (far, near, b, a);
                if (b < float.MaxValue)
                {
                    open[count] = far;
                    entries[count++] = b;
                }
                if (a < float.MaxValue)
                {
                    node = near;
                    continue;
                }
            }
            // The entry distances were stored with an older reach. If a hit at 5 has shortened it
            // since, a waiting node with entry 8 is skipped.
            do
            {
                if (count == 0)
                    return;
                node = open[--count];
            } while (entries[count] > reach);
        }
    }

    public void InBox<T>(in Box box, ref T eye)
        where T : struct, IInBox
    {
        if (_root == None)
            return;
        var (min, max) = (box.Min, box.Max);
        Span<int> open = stackalloc int[128];
        var count = 0;
        open[count++] = _root;
        while (count > 0)
        {
            ref readonly var n = ref _nodes[open[--count]];
            // Nodes are pushed untested and tested here, which also covers the root.
            if (!Meet(min, max, n.Min, n.Max))
                continue;
            if (n.IsLeaf)
                eye.See(n.Left);
            else
            {
                open[count++] = n.Left;
                open[count++] = n.Right;
            }
        }
    }

    /// <summary>
    /// Borders count, so boxes that only share a face meet.
    /// </summary>
    public static bool Meet(Vector3 min, Vector3 max, Vector3 otherMin, Vector3 otherMax) =>
        min.X <= otherMax.X
        && max.X >= otherMin.X
        && min.Y <= otherMax.Y
        && max.Y >= otherMin.Y
        && min.Z <= otherMax.Z
        && max.Z >= otherMin.Z;

    /// <summary>The reciprocal of each component. Finite also for 0.</summary>
    public static Vector3 Inverse(Vector3 direction) =>
        new(
            1 / (MathF.Abs(direction.X) < 1e-9f ? 1e-9f : direction.X),
            1 / (MathF.Abs(direction.Y) < 1e-9f ? 1e-9f : direction.Y),
            1 / (MathF.Abs(direction.Z) < 1e-9f ? 1e-9f : direction.Z)
        );

    /// <summary>The distance at which a ray enters a box, or the largest number if it does not.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float Entry(Vector3 min, Vector3 max, Vector3 from, Vector3 inverse, float reach)
    {
        var a = (min - from) * inverse;
        var b = (max - from) * inverse;
        // A negative direction reaches the max plane first, so the two distances are sorted per
        // axis.
        var low = Vector3.Min(a, b);
        var high = Vector3.Max(a, b);
        // The ray is inside from the last entry to the first exit. The 0 makes a start within the
        // box enter at 0 and excludes boxes behind it. For a box from 2 to 4 along the ray, enter
        // is 2; a reach of 1 makes leave 1, so it is missed.
        var enter = MathF.Max(MathF.Max(low.X, low.Y), MathF.Max(low.Z, 0));
        var leave = MathF.Min(MathF.Min(high.X, high.Y), MathF.Min(high.Z, reach));
        return enter <= leave ? enter : float.MaxValue;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Entry(in Node n, Vector3 from, Vector3 inverse, Vector3 grow, float reach) =>
        Entry(n.Min - grow, n.Max + grow, from, inverse, reach);

    /// <summary>Finds the place in the tree where the bounding boxes grow least.</summary>
    private int BestSibling(Vector3 min, Vector3 max)
    {
        var node = _root;
        while (!_nodes[node].IsLeaf)
        {
            ref readonly var n = ref _nodes[node];
            var joined = Joined(n, min, max);
            var growth = joined - Surface(n.Min, n.Max);
            var (left, right) = (Down(n.Left), Down(n.Right));
            // A new pair here costs its whole surface, joined. Going down costs the growth of this
            // node plus the cheaper child. With surface 10, joined 12 and children 11 and 9, 12 is
            // not below 9 + 2, so the search continues.
            if (joined < MathF.Min(left, right) + growth)
                break;
            node = left < right ? n.Left : n.Right;
        }
        return node;

        float Down(int child)
        {
            ref readonly var c = ref _nodes[child];
            // At a leaf a new pair would be created, which costs the whole joined surface; an
            // inner node only costs its growth.
            return Joined(c, min, max) - (c.IsLeaf ? 0 : Surface(c.Min, c.Max));
        }
    }

    private static float Joined(in Node n, Vector3 min, Vector3 max) => Surface(Vector3.Min(n.Min, min), Vector3.Max(n.Max, max));

    private static float Surface(Vector3 min, Vector3 max)
    {
        // Half of the real surface, which is enough for comparisons: 1 × 2 × 3 gives 11, not 22.
        var size = max - min;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    /// <summary>
    /// Only changes the link downwards; the caller sets the parent of the new child. Without a node
    /// above, the child was the root.
    /// </summary>
    private void Replace(int above, int child, int by)
    {
        if (above == None)
            _root = by;
        else if (_nodes[above].Left == child)
            _nodes[above].Left = by;
        else
            _nodes[above].Right = by;
    }

    /// <summary>
    /// Does nothing for None, as after removing a child of the root.
    /// </summary>
    private void Fit(int node)
    {
        for (; node != None; node = _parents[node])
            Enclose(node);
    }

    /// <summary>
    /// Only for inner nodes, since Left of a leaf is an object number and not a node.
    /// </summary>
    private void Enclose(int node)
    {
        ref var n = ref _nodes[node];
        n.Min = Vector3.Min(_nodes[n.Left].Min, _nodes[n.Right].Min);
        n.Max = Vector3.Max(_nodes[n.Left].Max, _nodes[n.Right].Max);
    }

    /// <summary>
    /// Can replace both arrays, so no reference into them may be kept across a call. A reused slot
    /// still has its old content, which the caller must overwrite.
    /// </summary>
    private int Take()
    {
        if (_free != None)
        {
            var free = _free;
            _free = _parents[free];
            return free;
        }
        if (_used == _nodes.Length)
        {
            Array.Resize(ref _nodes, _used * 2);
            Array.Resize(ref _parents, _used * 2);
        }
        return _used++;
    }

    /// <summary>
    /// The last node given back is the first to be reused: after 4 and 7, Take returns 7, then 4.
    /// </summary>
    private void Give(int node)
    {
        _parents[node] = _free;
        _free = node;
    }
}
