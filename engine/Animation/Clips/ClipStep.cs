namespace Korvanth.Engine.Animation;

/// <summary>One line of a clip.</summary>
public abstract class ClipStep
{
    /// <summary>In seconds.</summary>
    public float At;
}

/// <summary>An event at a certain time of a clip.</summary>
public sealed class Event : ClipStep
{
    /// <summary>The name of the event, such as "MagazineIn".</summary>
    public string Type = "";

    /// <summary>A method to call on the components next to the animator, with at most one of the arguments below.</summary>
    public string Call = "";
    public float? Number;
    public string? Text;

    /// <summary>The path of an object below the animator.</summary>
    public string? Object;
}

/// <summary>
/// A key pose. It only contains the values that change. Lengths are in metres or canvas units, rotations are yaw, pitch and roll in
/// degrees.
/// </summary>
public sealed class Key : ClipStep
{
    /// <summary>The interpolation towards this key.</summary>
    public Ease Ease;

    // For bodies. Chest and head also apply to weapons.
    public Numbers? Hips;
    public Numbers? HipsTurn;
    public Numbers? Chest;
    public Numbers? Head;
    public Numbers? FootL;
    public Numbers? FootR;
    public Numbers? Knees;
    public Numbers? Bob;
    public Numbers? BobTurn;

    // For weapons and hands.
    public Numbers? Weapon;
    public Numbers? Turn;
    public Numbers? Ride;
    public Numbers? Left;
    public Numbers? LeftTurn;
    public Numbers? Right;
    public Numbers? RightTurn;
    public HandPlace? LeftOn;
    public HandPlace? RightOn;
    public HandShape? LeftHand;
    public HandShape? RightHand;
    public Numbers? Magazine;
    public Numbers? Bolt;
    public Numbers? Shown;
    public Numbers? Camera;
    public Numbers? Stoop;

    /// <summary>
    /// The name or path of the animated part below the animator. Empty for the animator's own object. For <see cref="Value"/> the name of a
    /// parameter.
    /// </summary>
    public string Part = "";

    // For parts. Move, Turn, Scale and Stretch are relative to the resting pose. Weapons also use Turn.
    public Numbers? Move;
    public Numbers? Scale;

    /// <summary>Horizontal scale only.</summary>
    public Numbers? Stretch;
    public Numbers? Size;
    public Numbers? Alpha;
    public Numbers? Glow;
    public Numbers? Fill;
    public Color? Color;
    public bool? Active;
    public Numbers? Value;
}
