namespace Korvanth.Engine.Animation;

/// <summary>Converts poses to transforms of objects.</summary>
internal abstract class Puppet(Animator animator)
{
    private Transform? _watched;

    protected Animator Animator { get; } = animator;

    public static Puppet For(Animator animator, AnimatorGraph graph) =>
        graph.Moves switch
        {
            GraphTarget.Person => new PersonPuppet(animator),
            GraphTarget.Weapon => new WeaponPuppet(animator),
            _ => new PartsPuppet(animator),
        };

    /// <summary>Updates what the motions need to know before they advance.</summary>
    public virtual void Observe(Situation situation, float seconds) { }

    public void Apply(GraphPlayer player, float seconds)
    {
        if (_watched is null)
        {
            Bind(player.Graph);
            _watched = Animator.Transform;
            _watched.BelowChanged += Unbind;
        }
        Write(player, seconds);
    }

    /// <summary>Searches for the parts again before the next pose, because a name may have changed.</summary>
    public void Unbind()
    {
        if (_watched is not null)
            _watched.BelowChanged -= Unbind;
        _watched = null;
    }

    /// <summary>Called when the object is hidden for a while.</summary>
    public virtual void Rest() { }

    /// <summary>Finds the parts by their names. Missing ones are skipped.</summary>
    protected abstract void Bind(AnimatorGraph graph);

    protected abstract void Write(GraphPlayer player, float seconds);

    /// <summary>Finds an object by its path, or the first descendant with this name.</summary>
    protected static Transform? Find(Transform below, string name)
    {
        if (name.Length == 0)
            return below;
        if (name.Contains('/'))
            return below.Find(name);
        for (int i = 0; i < below.ChildCount; i++)
        {
            var child = below.GetChild(i);
            if (child.Name == name)
                return child;
            if (Find(child, name) is { } found)
                return found;
        }
        return null;
    }
}
