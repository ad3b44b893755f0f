namespace Korvanth.Vashmere.Weapons;

/// <summary>Equipment that the player uses without holding it.</summary>
public abstract class KitController : WeaponController
{
    public Sprite? Icon => Parameters.Sprites.Icon;

    /// <summary>Whether the player can use it now.</summary>
    public abstract bool CanUse();

    public override void TakeOut(float time) => throw new NotSupportedException("A kit is never held.");

    public override void PutAway() => throw new NotSupportedException("A kit is never held.");
}
