namespace Korvanth.Engine.Animation;

/// <summary>
/// A weapon below a right hand: its body lies in the hand as its owner holds it, and what hands move about it follows them. Without
/// an owner it goes by its own graph.
/// </summary>
internal sealed class WeaponPuppet(Animator animator) : Puppet(animator)
{
    private readonly Rig _alone = new();
    private readonly int _viewType = NameHash.Of("ViewType");
    private Animator? _owner;
    private Transform? _body;
    private Transform? _magazine;
    private Transform? _bolt;

    public override void Observe(Situation situation, float seconds) { }

    protected override void Bind(AnimatorGraph graph)
    {
        _owner = Animator.Transform.Parent?.SceneObject.GetComponentInParents<Animator>(inactive: true);
        _body = Find(Animator.Transform, "Body");
        _magazine = Find(Animator.Transform, "Magazine1");
        _bolt = Find(Animator.Transform, "Gunlock1");
    }

    protected override void Write(GraphPlayer player, float seconds)
    {
        var rig = _alone;
        ReadOnlySpan<float> row;
        if (_owner is { IsGone: false, Person: { } person })
        {
            rig = person.Rig;
            row = person.Row;
        }
        else
        {
            player.Situation.InFirstPerson = player.Get(_viewType) == 0;
            row = player.Show().Row;
            if (player.HoldNow is not { } hold)
                return;
            rig.Arms(row, hold, Matrix4x4.Identity, default);
        }
        Put(_body, rig.Weapon, rig.HandR);
        Put(_magazine, rig.Magazine, rig.Weapon);
        Put(_bolt, rig.Bolt, rig.Weapon);
        var shown = row[Handle.Shown];
        Show(_body, shown > -0.5f);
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
        if (part is { IsGone: false })
            part.SceneObject.SetActive(on);
    }
}
