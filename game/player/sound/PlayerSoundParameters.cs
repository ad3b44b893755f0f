namespace Korvanth.Vashmere.Player;

/// <summary>Which sounds a player makes: one set in his own ears, another around him in those of others.</summary>
public sealed class PlayerSoundParameters
{
    public FootstepSoundEvents fpsCtFootstepSound = new();
    public FootstepSoundEvents fpsTrFootstepSound = new();
    public FootstepSoundEvents tpsFootstepSound = new();
    public HitSound fpsBulletHitSound = new();
    public HitSound tpsBulletHitSound = new();
    public HitSound fpsKnifeHitSound = new();
    public HitSound tpsKnifeHitSound = new();
    public RotateSound rotationSound = new();

    /// <summary>Always around him; not after a hit on the head.</summary>
    public string tpsDeathSound = "";

    /// <summary>When he has hit somebody. May be empty.</summary>
    public string hitMarkerSound = "";

    /// <summary>Where it echoes. May be empty.</summary>
    public string reverberationSound = "";
}

public sealed class FootstepSoundEvents
{
    public string FootstepEvent = "";
    public string JumpEvent = "";
    public string LandEvent = "";
}

/// <summary>Something strikes him.</summary>
public sealed class HitSound
{
    [Field]
    private string _bodyEvent = "";

    [Field]
    private string _headshotEvent = "";

    public HitSound() { }

    public HitSound(string bodyEvent, string headshotEvent) => (_bodyEvent, _headshotEvent) = (bodyEvent, headshotEvent);

    public string BodyEvent => _bodyEvent;
    public string HeadshotEvent => _headshotEvent;
}

/// <summary>Cloth and gear while one turns on the spot.</summary>
public sealed class RotateSound
{
    [Field]
    private string _rotateEvent = "";

    [Field]
    private string _stopRotateEvent = "";

    public string RotateEvent => _rotateEvent;
    public string StopRotateEvent => _stopRotateEvent;
}
