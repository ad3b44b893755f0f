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

    /// <summary>Music for the player who carries a flag.</summary>
    [Field]
    private string _flagMusicEvent = "";

    /// <summary>Carried flags of each team that are created in advance.</summary>
    public int PoolSize => _poolSize;

    /// <summary>Metres between a player and a flag that they take or bring back.</summary>
    public float PickupDistance => _pickupDistance;

    /// <summary>Metres between a carrier and their own flag.</summary>
    public float CaptureDistance => _captureDistance;
    public string FlagMusicEvent => _flagMusicEvent;

    /// <summary>The position in the prefab is the flag's position on its carrier's back.</summary>
    public SceneObject GetDroppedFlag(Team team) => team == Team.Ct ? _ctDroppedFlag : _trDroppedFlag;
}
