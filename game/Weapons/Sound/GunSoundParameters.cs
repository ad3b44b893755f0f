namespace Korvanth.Vashmere.Weapons;

public sealed class GunSoundParameters : WeaponSoundParameters
{
    [Field]
    private string _fpsShotEvent = "";

    /// <summary>The sound of a shot for other players.</summary>
    [Field]
    private string _tpsShotEvent = "";

    [Field]
    private string _fpsScopeEvent = "";

    /// <summary>The sound of aiming through the scope for other players.</summary>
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

    /// <summary>The sound of a shot for the player who fires. If it is empty, the gun is silent for everybody.</summary>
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

    /// <summary>The sound of starting or ending to aim.</summary>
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

    /// <summary>The sound of falling cartridge cases.</summary>
    public string ShellsEvent
    {
        get => _shellsEvent;
        init => _shellsEvent = value;
    }

    /// <summary>Whether each shot has its own sound. Otherwise one sound lasts as long as the trigger is held.</summary>
    public bool IsFpsSingleShot
    {
        get => _isFpsSingleShot;
        init => _isFpsSingleShot = value;
    }

    /// <summary>Whether the shots are too quiet to cover other sounds.</summary>
    public bool IsSilent
    {
        get => _isSilent;
        init => _isSilent = value;
    }

    /// <summary>The click of an empty gun.</summary>
    public string EmptyEvent
    {
        get => _emptyEvent;
        init => _emptyEvent = value;
    }
}
