namespace Korvanth.Vashmere.Player;

/// <summary>The sounds of a player: one set for the player, another for everybody else.</summary>
public sealed class PlayerSoundParameters
{
    /// <summary>A counter-terrorist's own steps.</summary>
    public FootstepSoundEvents fpsCtFootstepSound = new();

    /// <summary>A terrorist's own steps.</summary>
    public FootstepSoundEvents fpsTrFootstepSound = new();

    /// <summary>The steps of others.</summary>
    public FootstepSoundEvents tpsFootstepSound = new();
    public HitSound fpsBulletHitSound = new();
    public HitSound tpsBulletHitSound = new();
    public HitSound fpsKnifeHitSound = new();
    public HitSound tpsKnifeHitSound = new();
    public RotateSound rotationSound = new();

    /// <summary>Always played at the player's position. Not played after a headshot.</summary>
    public string tpsDeathSound = "";

    /// <summary>Played when the player has hit somebody. May be empty.</summary>
    public string hitMarkerSound = "";

    /// <summary>For places with an echo. May be empty.</summary>
    public string reverberationSound = "";
}

public sealed class FootstepSoundEvents
{
    /// <summary>One step.</summary>
    public string FootstepEvent = "";

    /// <summary>The feet leave the ground.</summary>
    public string JumpEvent = "";

    /// <summary>The feet are back on the ground.</summary>
    public string LandEvent = "";
}

/// <summary>Sounds of hits on the player.</summary>
public sealed class HitSound
{
    /// <summary>A hit on the body.</summary>
    [Field]
    private string _bodyEvent = "";

    /// <summary>A hit on the head.</summary>
    [Field]
    private string _headshotEvent = "";

    public HitSound() { }

    public HitSound(string bodyEvent, string headshotEvent) => (_bodyEvent, _headshotEvent) = (bodyEvent, headshotEvent);

    public string BodyEvent => _bodyEvent;
    public string HeadshotEvent => _headshotEvent;
}

/// <summary>The rustle of clothes and gear while a player turns on the spot.</summary>
public sealed class RotateSound
{
    /// <summary>The player starts to turn.</summary>
    [Field]
    private string _rotateEvent = "";

    /// <summary>The player stops turning.</summary>
    [Field]
    private string _stopRotateEvent = "";

    public string RotateEvent => _rotateEvent;
    public string StopRotateEvent => _stopRotateEvent;
}
