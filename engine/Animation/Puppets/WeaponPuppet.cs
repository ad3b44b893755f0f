namespace Korvanth.Engine.Animation;

/// <summary>
/// A weapon in a person's right hand. It has no animation of its own: it follows the hand, and its magazine and bolt follow the animation
/// of the hands.
/// </summary>
internal sealed class WeaponPuppet(Animator animator) : Puppet(animator)
{
    private Animator? _owner;
    private Transform? _hand;
    private Transform? _magazine;
    private Transform? _bolt;
    private FoldingKnife? _knife;

    protected override void Bind(AnimatorGraph graph)
    {
        FindOwner();
        // A weapon without a magazine uses single shells.
        _magazine = Find(Animator.Transform, "Magazine1") ?? Find(Animator.Transform, "Cartridge1");
        _bolt = Find(Animator.Transform, "Gunlock1");
        // The knife may be half closed now, so its open pose is stored once.
        if (Find(Animator.Transform, "Blade1") is { } blade && blade != _knife?.Blade)
            _knife = new(blade, Find(Animator.Transform, "Handle1"), Find(Animator.Transform, "Handle2"));
    }

    /// <summary>The weapon may have a new owner.</summary>
    private void FindOwner()
    {
        _hand = Animator.Transform.Parent;
        _owner = _hand?.SceneObject.GetComponentInParents<Animator>(inactive: true);
    }

    protected override void Write(GraphPlayer player, float seconds)
    {
        if (Animator.Transform.Parent != _hand)
            FindOwner();
        if (_owner is not { IsGone: false, Person: { } owner } || _hand != owner.RightHand)
            return;
        Put(Animator.Transform, owner.Rig.Weapon, owner.Rig.HandR);
        Put(_magazine, owner.Rig.Magazine, owner.Rig.Weapon);
        Put(_bolt, owner.Rig.Bolt, owner.Rig.Weapon);
        _knife?.Fold(owner.Row[Handle.Bolt + 1]);
        // Parts that are not visible are scaled to 0, because the game itself uses the active state.
        var shown = owner.Row[Handle.Shown];
        Show(Animator.Transform, shown > -0.5f);
        Show(_magazine, shown > 0.5f);
    }

    private static void Put(Transform? part, in Matrix4x4 place, in Matrix4x4 against)
    {
        if (part is not { IsGone: false })
            return;
        var own = place * Rig.Inverse(against);
        part.SetLocal(own.Translation, Quaternion.CreateFromRotationMatrix(own));
    }

    private static void Show(Transform? part, bool on)
    {
        var scale = on ? Vector3.One : Vector3.Zero;
        if (part is { IsGone: false } && part.LocalScale != scale)
            part.LocalScale = scale;
    }
}
