namespace Korvanth.Vashmere.Player;

/// <summary>
/// Shows five copies of this client's player as other clients would see them, without a network. Any difference is caused by the playback.
/// For test scenes.
/// </summary>
public sealed class TestPlayerSync : Component
{
    [Field]
    public PlayerController sourcePlayer = null!;

    [Field]
    public CharacterPlayer targetPlayer1 = null!;

    [Field]
    public CharacterPlayer targetPlayer2 = null!;

    [Field]
    public CharacterPlayer targetPlayer3 = null!;

    [Field]
    public CharacterPlayer targetPlayer4 = null!;

    [Field]
    public CharacterPlayer targetPlayer5 = null!;

    /// <summary>The number of snapshots per second. 0 turns them off.</summary>
    [Field]
    public int syncRate = 10;

    /// <summary>Whether the copies are animated by the states of all frames. Otherwise only the states in the snapshots are known.</summary>
    [Field]
    public bool sendHistory;

    private float _syncTime;

    public float syncInterval => 1f / syncRate;

    protected override void OnStarted() => sourcePlayer.Mecanim.RecordsHistory = sendHistory;

    protected override void OnDestroyed() => sourcePlayer.Mecanim.RecordsHistory = false;

    protected override void OnFrame()
    {
        if (Time.Now - _syncTime <= syncInterval)
            return;
        _syncTime = Time.Now;
        var snapshot = GetSnapshot();
        targetPlayer1.AddMessage(snapshot);
        targetPlayer2.AddMessage(snapshot);
        targetPlayer3.AddMessage(snapshot);
        targetPlayer4.AddMessage(snapshot);
        targetPlayer5.AddMessage(snapshot);
    }

    /// <summary>Returns the snapshot as other clients would receive it, with the losses from serialization.</summary>
    private PlayerSnapshot GetSnapshot()
    {
        var (sent, snapshot) = (sourcePlayer.GetSnapshot(), new PlayerSnapshot());
        if (sendHistory)
            (sent.Mecanim.Message.History, snapshot.Mecanim.Message.History) = (sourcePlayer.Mecanim.TakeHistory(), new());
        var writer = new NetWriter();
        sent.Serialize(writer);
        snapshot.Deserialize(new NetReader(writer.ToArray()));
        return snapshot;
    }
}
