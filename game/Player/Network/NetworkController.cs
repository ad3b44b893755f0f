namespace Korvanth.Vashmere.Player;

/// <summary>
/// Sends a player's state to the room. The player's own client writes it several times a second; others read it and pass it to <see
/// cref="CharacterPlayer"/>. Only the server may reset the player to an earlier position.
/// </summary>
public sealed class NetworkController : Controller, IStreamed
{
    public const byte RollbackEventCode = 10;
    private const int EpochStep = 10;
    private const int RollbackMark = 1000;

    private static readonly Log _log = Log.GetLogger(nameof(NetworkController));

    // As many as the playback keeps, so a snapshot is only reused when it is no longer needed.
    private readonly PlayerSnapshot[] _ring = new PlayerSnapshot[ObjectPlayer.BufferLength];
    private readonly NetWriter _writer = new();
    private PlayerSnapshot _spare = new();
    private int _ringIndex = -1;
    private bool _hasRefusedWeaponry;
    private PlayerController _player = null!;
    private CharacterPlayer _characterPlayer = null!;
    private PhotonView _view = null!;

    /// <summary>Counts how often the server has reset the player's position. Messages with a lower number are out of date.</summary>
    public int Epoch { get; private set; }

    /// <summary>The number of the next snapshot on the player's own client, and of the last one on others.</summary>
    public int Sequence { get; private set; }
    public int LastSequence => Sequence - 1;
    public float LastSendTime { get; private set; }

    /// <summary>The room's time when the last snapshot was sent or received.</summary>
    public double MessageTimestamp { get; private set; }

    public override void Setup()
    {
        _characterPlayer = this.GetRequireComponent<CharacterPlayer>();
        _player = this.GetRequireComponent<PlayerController>();
        _view = GetNetworkView();
        for (var i = 0; i < _ring.Length; i++)
            _ring[i] = new PlayerSnapshot();
        base.Setup();
        _characterPlayer.Setup();
    }

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        _characterPlayer.OnTeamAssigned();
    }

    protected override void OnNetworkCreated()
    {
        base.OnNetworkCreated();
        (Epoch, Sequence) = (0, 0);
        _hasRefusedWeaponry = false;
        if (IsMine)
        {
            _view.synchronization = ViewSynchronization.Off;
            PhotonNetwork.RegisterEvent(RollbackEventCode, OnRollbackEvent);
            LastRollback.Current = null;
        }
        _characterPlayer.Enabled = !IsMine;
        PlayerNetworkAnalyzer.Register(this);
    }

    /// <summary>Starts sending the player's state.</summary>
    public override void OnInstantiated()
    {
        if (IsMine)
            _view.synchronization = ViewSynchronization.Unreliable;
    }

    public override void OnReleased()
    {
        PlayerNetworkAnalyzer.Unregister(this);
        PhotonNetwork.Unregister(RollbackEventCode, OnRollbackEvent);
        base.OnReleased();
        _characterPlayer.OnReleased();
        LastSendTime = 0;
    }

    /// <summary>Called after a reconnection. Earlier position resets by the server are no longer valid.</summary>
    public void BumpEpoch() => Epoch += EpochStep;

    void IStreamed.OnSerializeStream(PhotonStream stream, PhotonMessageInfo info)
    {
        MessageTimestamp = info.timestamp;
        if (stream.IsWriting)
            WriteSnapshot(stream);
        else
            ReadSnapshot(stream);
    }

    private void WriteSnapshot(PhotonStream stream)
    {
        // While the player changes weapons, there is no valid state to send.
        if (_player.Weaponry.CurrentWeapon == null)
            return;
        _writer.Clear();
        _player.GetSnapshot().Serialize(_writer);
        LastSendTime = Time.Now;
        stream.Write(Epoch);
        stream.Write(Sequence);
        stream.Write(LastSendTime);
        stream.Write(_writer.ToArray());
        PlayerNetworkAnalyzer.Record(this, Sequence++);
    }

    private void ReadSnapshot(PhotonStream stream)
    {
        Epoch = (int)stream.Read()!;
        Sequence = (int)stream.Read()!;
        stream.Read();
        if (stream.Read() is not byte[] { Length: > 0 } bytes)
            throw new InvalidDataException("Bytes is empty");
        // Nobody sees a character that the room has not accepted.
        if (!_player.Life.HasBegun)
            return;
        var snapshot = Decode(bytes);
        if (!snapshot.Weaponry.IsPossible())
            RefuseWeaponry(snapshot.Weaponry);
        _characterPlayer.AddMessage(snapshot);
        PlayerNetworkAnalyzer.Record(this, Sequence);
    }

    /// <summary>Ignores invalid weapons. The player keeps the previous ones.</summary>
    private void RefuseWeaponry(WeaponrySnapshot weaponry)
    {
        weaponry.Entries.Clear();
        if (!_hasRefusedWeaponry)
            _log.Warning($"{Player} claims to carry what nobody can carry here.");
        _hasRefusedWeaponry = true;
    }

    private void OnRollbackEvent(object? content, int senderId)
    {
        // Only messages from the server have no sender number.
        if (senderId > 0)
            return;
        var items = (object?[])content!;
        var (epoch, sequence, bytes, viewId) = ((int)items[0]!, (int)items[1]!, (byte[]?)items[2], (int)items[3]!);
        var reason = items.Length > 4 ? (int)items[4]! : 0;
        var value = items.Length > 5 ? (int)items[5]! : 0;
        if (viewId == ViewId && epoch > Epoch)
            ApplyRollback(epoch, sequence, bytes, new LastRollback.Entry(reason, value));
    }

    private void ApplyRollback(int epoch, int sequence, byte[]? bytes, LastRollback.Entry entry)
    {
        var to = sequence != 0 && bytes != null ? Decode(bytes) : null;
        (Epoch, Sequence) = (epoch, sequence);
        LastRollback.Current = entry;
        if (to == null)
            return;
        _player.Movement.ApplySnapshot(to.Movement);
        PlayerNetworkAnalyzer.Record(this, Sequence + RollbackMark);
    }

    /// <summary>Decodes a snapshot. Uses the next object of the ring only if that succeeds.</summary>
    private PlayerSnapshot Decode(byte[] bytes)
    {
        var next = (_ringIndex + 1) % _ring.Length;
        var snapshot = _spare;
        snapshot.Deserialize(new NetReader(bytes));
        if (!snapshot.IsSound)
            throw new InvalidDataException($"A snapshot of {Player} holds numbers that are none.");
        (_spare, _ring[next], _ringIndex) = (_ring[next], snapshot, next);
        return snapshot;
    }
}
