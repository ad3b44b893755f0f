namespace Korvanth.Workshop.Weapons;

/// <summary>The outline of a pistol grip in millimetres, relative to the trigger finger.</summary>
public sealed class GripShape : DataAsset
{
    public Vector2[] Outline = [];
}
