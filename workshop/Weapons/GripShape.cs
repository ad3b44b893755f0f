namespace Korvanth.Workshop.Weapons;

/// <summary>The outline of a pistol grip in millimetres, relative to the trigger finger.</summary>
public sealed class GripShape : DataAsset, IConstantAsset
{
    public Vector2[] Outline = [];
}
