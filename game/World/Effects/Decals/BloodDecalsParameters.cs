using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Game.Rampage;

/// <summary>The marks of <see cref="BloodDecalsDrawer"/>.</summary>
public sealed class BloodDecalsParameters : DataAsset
{
    /// <summary>The longest distance, in metres, at which a surface gets a mark.</summary>
    [Field]
    private float _castDistance;

    [Field]
    private DecalsParameters _decalsParameters = new();

    /// <summary>One of them is chosen for each mark.</summary>
    [Field]
    private Sprite[] _decals = [];

    /// <summary>In metres.</summary>
    [Field]
    private Vector2 _size;

    public float CastDistance => _castDistance;
    public DecalsParameters DecalsParameters => _decalsParameters;
    public IReadOnlyList<Sprite> Decals => _decals;
    public Vector2 Size => _size;
}

public sealed class RampageSoundEvents
{
    /// <summary>The sound of a kill with a bat.</summary>
    [Field]
    private string _bateKillSoundEvent = "";

    public string BateKillSoundEvent => _bateKillSoundEvent;
}
