namespace Korvanth.Engine;

/// <summary>The names of what the game tells a sound while it plays. Recipes of sounds say what follows from it.</summary>
public static class SoundParameters
{
    // Known by all sounds.
    public const string Enemy = "team_enemy";
    public const string Obstruction = "obstruction";
    public const string Room = "room";

    /// <summary>The engine sets it itself.</summary>
    public const string Distance = "distance";

    public const string SurfaceType = "surface_type";
    public const string Velocity = "velocity";
    public const string Damage = "damage";
    public const string Helmet = "helmet";
    public const string CriticalAmmo = "critical_ammo";
    public const string ScopeStop = "scope_stop";
    public const string StopBurst = "stop_burst";
    public const string Exit = "exit";
    public const string Wind = "wind";
    public const string WallSpeed = "wall_speed";

    /// <summary>The step of a bomb's countdown.</summary>
    public const string Element = "element";

    /// <summary>The mood of music.</summary>
    public const string Controller = "controller";

    /// <summary>Whether the menu's music is that of a search for a match.</summary>
    public const string Search = "search";
}
