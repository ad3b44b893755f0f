namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>A pool of flags for the backs of the players who carry them, by the flag's team.</summary>
public sealed class CarriedFlagPool : TeamModelPool
{
    private readonly FlagParameters _parameters;

    public CarriedFlagPool(Transform root, FlagParameters parameters)
        : base(root)
    {
        ArgumentNullException.ThrowIfNull(parameters);
        _parameters = parameters;
        Init(parameters.PoolSize);
    }

    protected override Dictionary<Team, SceneObject> CreateTemplates() =>
        new() { [Team.Ct] = _parameters.GetDroppedFlag(Team.Ct), [Team.Tr] = _parameters.GetDroppedFlag(Team.Tr) };
}
