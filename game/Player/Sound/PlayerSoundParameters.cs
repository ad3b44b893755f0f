namespace Korvanth.Vashmere.Player;

/// <summary>The sounds of a player, for themselves and for everybody else.</summary>
public sealed class PlayerSoundParameters
{
    /// <summary>A guard's own steps.</summary>
    public FootstepSoundEvents fpsCtFootstepSound = new();

    /// <summary>A raider's own steps.</summary>
    public FootstepSoundEvents fpsTrFootstepSound = new();

    /// <summary>The steps of others.</summary>
    public FootstepSoundEvents tpsFootstepSound = new();
    public HitSound fpsBulletHitSound = new();
    public HitSound tpsBulletHitSound = new();
    public HitSound fpsKnifeHitSound = new();
    public HitSound tpsKnifeHitSound = new();
    public RotateSound rotationSound = new();

    /// <summary>The sound of a death. It is not played after a headshot.</summary>
    public string tpsDeathSound = "";

    /// <summary>Played when the player has hit somebody. May be empty.</summary>
    public string hitMarkerSound = "";

    /// <summary>Detects places with an echo. May be empty.</summary>
    public string reverberationSound = "";
}

public sealed class FootstepSoundEvents
{
    /// <summary>The sound of one step.</summary>
    public string FootstepEvent = "";

    /// <summary>The sound of a jump.</summary>
    public string JumpEvent = "";

    /// <summary>The sound of a landing.</summary>
    public string LandEvent = "";
}

/// <summary>The sounds of hits on the player.</summary>
public sealed class HitSound
{
    /// <summary>The sound of a hit on the body.</summary>
    [Field]
    private string _bodyEvent = "";

    /// <summary>The sound of a hit on the head.</summary>
    [Field]
    private string _headshotEvent = "";

    public HitSound() { }

    public HitSound(string bodyEvent, string headshotEvent) => (_bodyEvent, _headshotEvent) = (bodyEvent, headshotEvent);

    public string BodyEvent => _bodyEvent;
    public string HeadshotEvent => _headshotEvent;
}

/// <summary>The sounds of clothes and gear while a player turns on the spot.</summary>
public sealed class RotateSound
{
    /// <summary>The sound while the player turns.</summary>
    [Field]
    private string _rotateEvent = "";

    /// <summary>The sound at the end of the turn.</summary>
    [Field]
    private string _stopRotateEvent = "";

    public string RotateEvent => _rotateEvent;
    public string StopRotateEvent => _stopRotateEvent;
}
