namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>A pool of flags for the backs of the players who carry them, by the flag's team.</summary>
public sealed class CarriedFlagPool : KeyedObjectPool<Team, SceneObject, SceneObject, CarriedFlagPool.Nothing>
{
    private readonly Transform _root;
    private readonly FlagParameters _parameters;

    /// <summary>Empty, because a flag needs no reset.</summary>
    public readonly record struct Nothing;

    public CarriedFlagPool(Transform root, FlagParameters parameters)
    {
        ArgumentNullException.ThrowIfNull(parameters);
        (_root, _parameters) = (root, parameters);
        Init(parameters.PoolSize);
    }

    protected override Dictionary<Team, SceneObject> CreateTemplates() =>
        new() { [Team.Ct] = _parameters.GetDroppedFlag(Team.Ct), [Team.Tr] = _parameters.GetDroppedFlag(Team.Tr) };

    protected override PoolEntry CreateInstance(Team key, SceneObject template)
    {
        var flag = EngineObject.Clone(template, _root);
        flag.SetActive(false);
        // The flag must not collide with the player who carries it.
        foreach (var collider in flag.GetComponentsInChildren<Collider>(inactive: true))
            collider.Enabled = false;
        return new(flag, default);
    }

    protected override void PrepareTemplate(Team key, SceneObject template) { }

    protected override void ResetInstance(SceneObject instance, Nothing info, SceneObject template) { }

    public override void Return(SceneObject instance)
    {
        instance.Transform.SetParent(_root, keepWorld: false);
        instance.SetActive(false);
        base.Return(instance);
    }
}
