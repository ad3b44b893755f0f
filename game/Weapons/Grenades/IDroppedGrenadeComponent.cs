namespace Korvanth.Vashmere.Weapons;

/// <summary>A component that a game mode adds to every thrown grenade.</summary>
public interface IDroppedGrenadeComponent
{
    /// <summary>Called once, when the object is created.</summary>
    void Init(GrenadeParameters parameters);
    void Bind(PhotonPlayer? owner, Team team);
    void OnThrown();
    void OnDetonated();
    void Reset();
}
