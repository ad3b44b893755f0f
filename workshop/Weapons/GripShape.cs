namespace Korvanth.Workshop.Weapons;

/// <summary>The outline of a pistol grip, in millimetres from the place where the trigger finger rests.</summary>
public sealed class GripShape : DataAsset
{
    public Vector2[] Outline = [];
}
