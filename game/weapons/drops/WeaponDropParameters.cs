namespace Korvanth.Vashmere.Weapons;

/// <summary>What is the same for every weapon that lies about: how it slides and bounces, and what is heard of it.</summary>
public sealed class WeaponDropParameters : DataAsset
{
    [Field]
    private Surface _material = new();

    /// <summary>A weapon falls on something.</summary>
    [Field]
    private string _dropCollisionEvent = "";

    /// <summary>Somebody picks a weapon up.</summary>
    [Field]
    private string _takeEvent = "";

    public Surface Material => _material;
    public string DropCollisionEvent => _dropCollisionEvent;
    public string TakeEvent => _takeEvent;
}
