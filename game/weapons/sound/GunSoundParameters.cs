namespace Korvanth.Vashmere.Weapons;

public sealed class GunSoundParameters : WeaponSoundParameters
{
    [Field]
    private string _fpsShotEvent = "";

    /// <summary>A shot, as others hear it.</summary>
    [Field]
    private string _tpsShotEvent = "";

    [Field]
    private string _fpsScopeEvent = "";

    /// <summary>The scope comes to the eye, as others hear it.</summary>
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

    /// <summary>Empty: it makes no sound at all.</summary>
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

    /// <summary>The eye comes to the sight, or leaves it.</summary>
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

    /// <summary>Cases that fall while it fires.</summary>
    public string ShellsEvent
    {
        get => _shellsEvent;
        init => _shellsEvent = value;
    }

    /// <summary>Each shot is a sound of its own; otherwise one sound lasts as long as the trigger is held.</summary>
    public bool IsFpsSingleShot
    {
        get => _isFpsSingleShot;
        init => _isFpsSingleShot = value;
    }

    /// <summary>Its shots cover no other sounds.</summary>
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
