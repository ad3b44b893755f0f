namespace Korvanth.Vashmere.Weapons;

public sealed class GunSoundParameters : WeaponSoundParameters
{
    [Field]
    private string _fpsShotEvent = "";

    /// <summary>A shot, for other players.</summary>
    [Field]
    private string _tpsShotEvent = "";

    [Field]
    private string _fpsScopeEvent = "";

    /// <summary>The scope is raised, for other players.</summary>
    [Field]
    private string _tpsScopeEvent = "";

    [Field]
    private string _shellsEvent = "";

    [Field]
    private bool _isFpsSingleShot;

    [Field]
    private bool _isSilent;

    [Field]
    private string _emptyEvent = "";

    /// <summary>Empty for no sound.</summary>
    public string FpsShotEvent
    {
        get => _fpsShotEvent;
        init => _fpsShotEvent = value;
    }
    public string TpsShotEvent
    {
        get => _tpsShotEvent;
        init => _tpsShotEvent = value;
    }

    /// <summary>The player raises or lowers the sight.</summary>
    public string FpsScopeEvent
    {
        get => _fpsScopeEvent;
        init => _fpsScopeEvent = value;
    }
    public string TpsScopeEvent
    {
        get => _tpsScopeEvent;
        init => _tpsScopeEvent = value;
    }

    /// <summary>The sound of falling cases.</summary>
    public string ShellsEvent
    {
        get => _shellsEvent;
        init => _shellsEvent = value;
    }

    /// <summary>True for one sound per shot, false for a continuous sound.</summary>
    public bool IsFpsSingleShot
    {
        get => _isFpsSingleShot;
        init => _isFpsSingleShot = value;
    }

    /// <summary>The gun has a silencer, so its shots drown no other sounds.</summary>
    public bool IsSilent
    {
        get => _isSilent;
        init => _isSilent = value;
    }

    /// <summary>The trigger of an empty gun.</summary>
    public string EmptyEvent
    {
        get => _emptyEvent;
        init => _emptyEvent = value;
    }
}
