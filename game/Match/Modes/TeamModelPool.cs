namespace Korvanth.Vashmere.Match;

/// <summary>A pool of models that players wear, by team.</summary>
public abstract class TeamModelPool(Transform root) : KeyedObjectPool<Team, SceneObject, SceneObject, TeamModelPool.Nothing>
{
    /// <summary>Empty, because a model needs no reset.</summary>
    public readonly record struct Nothing;

    protected override PoolEntry CreateInstance(Team key, SceneObject template)
    {
        var model = EngineObject.Clone(template, root);
        model.SetActive(false);
        // The model must not collide with the player who wears it.
        foreach (var collider in model.GetComponentsInChildren<Collider>(inactive: true))
            collider.Enabled = false;
        return new(model, default);
    }

    protected override void PrepareTemplate(Team key, SceneObject template) { }

    protected override void ResetInstance(SceneObject instance, Nothing info, SceneObject template) { }

    public override void Return(SceneObject instance)
    {
        instance.Transform.SetParent(root, keepWorld: false);
        instance.SetActive(false);
        base.Return(instance);
    }
}
