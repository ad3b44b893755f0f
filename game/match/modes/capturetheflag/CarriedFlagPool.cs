namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Flags for the backs of those who carry them, by the team to which the flag belongs.</summary>
public sealed class CarriedFlagPool : KeyedObjectPool<Team, SceneObject, SceneObject, CarriedFlagPool.Nothing>
{
    private readonly Transform _root;
    private readonly FlagParameters _parameters;

    /// <summary>They come back as they went.</summary>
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
        // It must not push its carrier.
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
