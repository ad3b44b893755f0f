namespace Korvanth.Vashmere.Match.CaptureTheFlag;

public sealed class FlagParameters : DataAsset
{
    [Field]
    private int _poolSize;

    [Field]
    private SceneObject _ctDroppedFlag = null!;

    [Field]
    private SceneObject _trDroppedFlag = null!;

    [Field]
    private float _pickupDistance = 1;

    [Field]
    private float _captureDistance = 1;

    /// <summary>The music for the player who carries a flag.</summary>
    [Field]
    private string _flagMusicEvent = "";

    /// <summary>The number of carried flags of each team that are created in advance.</summary>
    public int PoolSize => _poolSize;

    /// <summary>The distance at which players take or return a flag, in metres.</summary>
    public float PickupDistance => _pickupDistance;

    /// <summary>The distance from their own flag at which players capture the other one, in metres.</summary>
    public float CaptureDistance => _captureDistance;
    public string FlagMusicEvent => _flagMusicEvent;

    /// <summary>Returns the template of a flag. Its position in the template is the position on a player's back.</summary>
    public SceneObject GetDroppedFlag(Team team) => team == Team.Ct ? _ctDroppedFlag : _trDroppedFlag;
}
