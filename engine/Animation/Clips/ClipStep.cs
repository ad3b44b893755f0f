namespace Korvanth.Engine.Animation;

/// <summary>A line of a clip.</summary>
public abstract class ClipStep
{
    /// <summary>In seconds.</summary>
    public float At;
}

/// <summary>A moment that others want to know of.</summary>
public sealed class Event : ClipStep
{
    /// <summary>Names the moment for those who read the clip: "MagazineIn".</summary>
    public string Type = "";

    /// <summary>A method to be called on the components beside the animator, with at most one of the following.</summary>
    public string Call = "";
    public float? Number;
    public string? Text;

    /// <summary>Path of an object below the animator.</summary>
    public string? Object;
}

/// <summary>
/// A key pose. It names only what matters to it, and each thing that it names runs from one mention to the next. Lengths are
/// metres, or units of a canvas; angles yaw, pitch and roll in degrees.
/// </summary>
public sealed class Key : ClipStep
{
    /// <summary>How things travel to this key.</summary>
    public Ease Ease;

    // Of a body; chest and head also of a weapon: what it asks of them.
    public Numbers? Hips;
    public Numbers? HipsTurn;
    public Numbers? Chest;
    public Numbers? Head;
    public Numbers? FootL;
    public Numbers? FootR;
    public Numbers? Knees;
    public Numbers? Bob;
    public Numbers? BobTurn;

    // Of a weapon and the hands.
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
    /// Name or path of the part that this key moves, below the animator; none is the animator's own object. For <see cref="Value"/> a
    /// parameter of the graph.
    /// </summary>
    public string Part = "";

    // Of a part. Move, Turn (shared with the weapon), Scale and Stretch count from where it rests.
    public Numbers? Move;
    public Numbers? Scale;

    /// <summary>Across only.</summary>
    public Numbers? Stretch;
    public Numbers? Size;
    public Numbers? Alpha;
    public Numbers? Glow;
    public Numbers? Fill;
    public Color? Color;
    public bool? Active;
    public Numbers? Value;
}
