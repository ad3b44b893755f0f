namespace Korvanth.Vashmere.Weapons;

/// <summary>A component that the match adds to every weapon that lies about.</summary>
public interface IWeaponDropExtension
{
    /// <summary>Once, when the object is built.</summary>
    void Register(WeaponParameters weapon);
    void OnActivated();
    void OnDropped(WeaponDropMessage drop);
    void OnDeactivated();
}
