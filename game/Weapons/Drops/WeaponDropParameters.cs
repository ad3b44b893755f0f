namespace Korvanth.Vashmere.Weapons;

/// <summary>The physics and sounds that all dropped weapons share.</summary>
public sealed class WeaponDropParameters : DataAsset
{
    [Field]
    private Surface _material = new();

    /// <summary>The sound of a dropped weapon that hits something.</summary>
    [Field]
    private string _dropCollisionEvent = "";

    /// <summary>The sound of picking up a weapon.</summary>
    [Field]
    private string _takeEvent = "";

    public Surface Material => _material;
    public string DropCollisionEvent => _dropCollisionEvent;
    public string TakeEvent => _takeEvent;
}
