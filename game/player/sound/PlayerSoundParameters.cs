namespace Korvanth.Vashmere.Player;

/// <summary>Which sounds a player makes: one set in his own ears, another around him in those of others.</summary>
public sealed class PlayerSoundParameters
{
    public FootstepSoundEvents fpsCtFootstepSound = new();
    public FootstepSoundEvents fpsTrFootstepSound = new();
    public FootstepSoundEvents tpsFootstepSound = new();
    public RotateSound rotationSound = new();
}

public sealed class FootstepSoundEvents
{
    public string FootstepEvent = "";
    public string JumpEvent = "";
    public string LandEvent = "";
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
