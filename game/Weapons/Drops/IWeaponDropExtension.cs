namespace Korvanth.Vashmere.Weapons;

/// <summary>A component that the match adds to every dropped weapon.</summary>
public interface IWeaponDropExtension
{
    /// <summary>Called once, when the object is created.</summary>
    void Register(WeaponParameters weapon);
    void OnActivated();
    void OnDropped(WeaponDropMessage drop);
    void OnDeactivated();
}
