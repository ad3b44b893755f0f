/*
 * Keeps a list of animators and, in Pose, updates them in the order of their depth in the
 * transform hierarchy. Sort renews that order only after an Add or when the world's Moves has
 * changed. Pose then walks a copy of the list twice: first for the poses, then for the due calls
 * of the clips, which thus see finished poses.
 */
namespace Korvanth.Engine.Animation;

/// <summary>The active animators of a client.</summary>
internal sealed class Animators
{
    private readonly List<(int Depth, Animator Animator)> _running = [];
    private readonly World _world = World.Current;
    private Animator[] _now = [];
    private long _sortedAt = -1;

    public void Add(Animator animator)
    {
        _running.Add((0, animator));
        _sortedAt = -1;
    }

    public void Remove(Animator animator) => _running.RemoveAll(r => ReferenceEquals(r.Animator, animator));

    /// <summary>Updates all poses, parents before children, then calls the methods of their clips.</summary>
    public void Pose()
    {
        Sort();
        // The called methods may enable and disable animators.
        var count = _running.Count;
        if (_now.Length < count)
            _now = new Animator[count * 2];
        for (int i = 0; i < count; i++)
            _now[i] = _running[i].Animator;
        for (int i = 0; i < count; i++)
            if (_now[i].IsAttached)
                Guard.Try(_now[i], static a => a.Pose(Time.Delta));
        // Asks for IsAttached again, because a call may detach an animator that comes later in the
        // copy.
        for (int i = 0; i < count; i++)
            if (_now[i].IsAttached)
                _now[i].CallDue();
        // Drops the references, so that the buffer does not keep removed animators in memory.
        Array.Clear(_now, 0, count);
    }

    // The list is nearly always sorted already.
    private void Sort()
    {
        if (_sortedAt == _world.Moves)
            return;
        _sortedAt = _world.Moves;
        for (int i = 0; i < _running.Count; i++)
        {
            var depth = 0;
            for (var place = _running[i].Animator.Transform.Parent; place is not null; place = place.Parent)
                depth++;
            var moved = _running[i] with { Depth = depth };
            var k = i;
            // An insertion step: depths 0, 2, 1 become 0, 1, 2. Equal depths keep their order.
            for (; k > 0 && _running[k - 1].Depth > depth; k--)
                _running[k] = _running[k - 1];
            _running[k] = moved;
        }
    }
}
