namespace Korvanth.Vashmere.Weapons;

/// <summary>Equipment that is used but never held.</summary>
public abstract class KitController : WeaponController
{
    public Sprite? Icon => Parameters.Sprites.Icon;

    /// <summary>Whether the player can use it now.</summary>
    public abstract bool CanUse();

    public override void TakeOut(float time) => throw new NotSupportedException("A kit is never held.");

    public override void PutAway() => throw new NotSupportedException("A kit is never held.");
}
