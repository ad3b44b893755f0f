namespace Korvanth.Vashmere.Player;

/// <summary>Stores the hidden one of a player's two models. It keeps its pose.</summary>
public sealed class PlayerTrash : LazySingleton<PlayerTrash>
{
    private readonly Dictionary<BipedMap, Transform> _homes = [];

    /// <summary>Remembers the model's current parent.</summary>
    public void Register(BipedMap biped)
    {
        _homes[biped] = biped.Transform.Parent!;
        foreach (var animator in biped.GetComponentsInChildren<Animator>(inactive: true))
            animator.KeepState = true;
    }

    public void Stash(BipedMap biped) => Trash.Instance.Put(biped.Transform);

    public void Restore(BipedMap biped) => Trash.Instance.Restore(biped.Transform, _homes[biped]);
}
