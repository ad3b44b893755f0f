namespace Korvanth.Workshop.Weapons;

/// <summary>
/// One weapon as text. All lengths are whole millimetres, as on a workshop drawing: x forward, y up, the origin where the
/// trigger finger rests. Steps are built in order; each is a class found by its name.
/// </summary>
public sealed class WeaponRecipe : DataAsset
{
    /// <summary>Whose poses and clips it borrows.</summary>
    public string Hold = "Rifle";
    public string Metal = "#33383D";

    /// <summary>Carries the skin.</summary>
    public string Shell = "#4A5157";

    /// <summary>Carries the skin too: furniture, a second colour.</summary>
    public string Second = "#8A5230";
    public string Grip = "#26292C";
    public string Accent = "#F2A33C";

    /// <summary>Along, up, size; found on the left side.</summary>
    public Vector3[] Stickers = [];
    public Vector2 Charm = new(-100, 0);

    /// <summary>Along, up, degrees.</summary>
    public Vector3 Counter;

    /// <summary>Moves it before its owner's eye: right, up, away.</summary>
    public Vector3 Eye;

    /// <summary>How the icon is taken: degrees turned, degrees from above.</summary>
    public Vector2 View;

    /// <summary>Of the icon, in its heights; for what is shorter than most that are held like it.</summary>
    public float IconWidth;
    public Step[] Parts = [];
}
