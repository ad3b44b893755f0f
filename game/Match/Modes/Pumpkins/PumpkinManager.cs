namespace Korvanth.Vashmere.Match.Pumpkins;

/// <summary>Keeps the pumpkins that players wear on their heads.</summary>
public sealed class PumpkinManager : Singleton<PumpkinManager>
{
    public PumpkinPool Pool { get; private set; } = null!;

    protected override void Initialize() => Pool = new PumpkinPool(Transform);
}

public sealed class PumpkinPool : TeamModelPool
{
    private const int CountPerTeam = 5;

    public PumpkinPool(Transform root)
        : base(root) => Init(CountPerTeam);

    protected override Dictionary<Team, SceneObject> CreateTemplates() => new() { [Team.Ct] = Load(Team.Ct), [Team.Tr] = Load(Team.Tr) };

    private static SceneObject Load(Team team) => ResourceLoader.Load<SceneObject>($"Match/Pumpkins/{team}");

    /// <summary>Returns a pumpkin with the position and rotation that it has on a head.</summary>
    public override SceneObject Take(Team key)
    {
        var (pumpkin, place) = (base.Take(key), Load(key).Transform);
        pumpkin.Transform.SetLocal(place.LocalPosition, place.LocalRotation);
        return pumpkin;
    }
}
