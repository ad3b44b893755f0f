using Korvanth.Rooms.Client;
using Korvanth.Rooms.Server;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Match;

/// <summary>
/// Checks the speed of players by their own snapshots. A player who is impossibly fast is sent back to their last good position, and the
/// other clients never see the wrong ones.
/// </summary>
internal sealed class RollbackJudge(ServerRoom room)
{
    private const float TopSpeed = 15;
    private const float Span = 0.5f;

    /// <summary>How far a player can get in one step after a pause of the connection, in metres.</summary>
    private const float LongestStep = 30;
    private const double OldEpochSeconds = 2;

    /// <summary>The client's code for "moved too fast".</summary>
    private const int Reason = 5;

    private readonly Dictionary<int, Track> _tracks = [];

    /// <summary>A player's new character.</summary>
    public void Begin(int viewId, Vector3 place) => _tracks[viewId] = new Track { Start = place, StartedAt = room.Now };

    public bool Accepts(Member sender, int viewId, ReadOnlySpan<byte> item)
    {
        if (ViewIds.OwnerOf(viewId) == 0 || !TryRead(item, out var epoch, out var sequence, out var state))
            return true;
        if (!_tracks.TryGetValue(viewId, out var track))
            return false;
        if (epoch < track.Epoch && room.Now < track.IgnoreOldUntil)
            return false;

        var reader = new ByteReader(state);
        var (time, position) = (reader.Float(), reader.Vector());
        if (reader.Failed)
            return false;
        // The first position must be in reach of the place where the character has appeared.
        var isAlone = room.Options.MaxPlayers == 1;
        if (!isAlone && track.Last == null && Distance(track.Start, position) > LongestStep + TopSpeed * (room.Now - track.StartedAt))
            return false;
        // The player's own clock is exact, but it could run too fast. So the server's clock also limits the way, unless they play alone.
        var isTooFar = !isAlone && track.Last is { } last && !track.Way.Take(Distance(last, position), room.Now);
        var speed = track.HasGood && epoch == track.Epoch ? Speed(track, time, position) : 0;
        if (isTooFar || speed > TopSpeed)
        {
            if (room.Now >= track.NextReturn)
                SendBack(sender, viewId, track, Math.Max(speed, TopSpeed));
            return false;
        }
        track.Last = position;
        (track.Epoch, track.Sequence) = (epoch, sequence);
        if (!track.HasAnchor || time - track.AnchorTime >= Span || time < track.AnchorTime)
        {
            (track.HasAnchor, track.AnchorTime, track.Anchor) = (true, time, position);
            // The player may already have been too fast since then, so these positions are no longer valid.
            track.Good.Clear();
            track.Good.Raw(state);
        }
        return true;
    }

    public void Forget(int viewId) => _tracks.Remove(viewId);

    public void Force(int viewId)
    {
        if (_tracks.TryGetValue(viewId, out var track) && track.HasGood && room.MemberOf(ViewIds.OwnerOf(viewId)) is { } owner)
            SendBack(owner, viewId, track, TopSpeed);
    }

    /// <summary>0 during the first half second, because shorter periods are inaccurate.</summary>
    private static float Speed(Track track, float time, Vector3 position)
    {
        var elapsed = time - track.AnchorTime;
        return elapsed >= Span ? Distance(position, track.Anchor) / elapsed : 0;
    }

    private static float Distance(Vector3 a, Vector3 b) => new Vector2(a.X - b.X, a.Z - b.Z).Length();

    private void SendBack(Member owner, int viewId, Track track, float speed)
    {
        room.SendEvent(
            owner,
            MatchEvents.Rollback,
            new object[] { track.Epoch + 1, Math.Max(1, track.Sequence), track.Good.Written.ToArray(), viewId, Reason, (int)speed }
        );
        track.Epoch++;
        track.HasAnchor = false;
        track.Last = track.Anchor;
        track.NextReturn = room.Now + Span;
        track.IgnoreOldUntil = room.Now + OldEpochSeconds;
    }

    /// <summary>A player's item contains epoch, sequence, time and the bytes of the snapshot. Other items are not checked.</summary>
    private static bool TryRead(ReadOnlySpan<byte> item, out int epoch, out int sequence, out ReadOnlySpan<byte> state)
    {
        var reader = new ByteReader(item);
        epoch = ValueCodec.ReadInt32(ref reader);
        sequence = ValueCodec.ReadInt32(ref reader);
        ValueCodec.Skip(ref reader);
        state = ValueCodec.ReadBytes(ref reader);
        return !reader.Failed && state.Length >= 16;
    }

    /// <summary>Returns false if the item is not a player's.</summary>
    public static bool TryReadPlace(ReadOnlySpan<byte> item, out Vector3 place)
    {
        place = default;
        if (!TryRead(item, out _, out _, out var state))
            return false;
        var reader = new ByteReader(state);
        reader.Float();
        place = reader.Vector();
        return !reader.Failed;
    }

    private sealed class Track
    {
        public readonly ByteWriter Good = new();
        public Vector3 Start;
        public double StartedAt;
        public int Epoch;
        public int Sequence;
        public bool HasAnchor;
        public float AnchorTime;
        public Vector3 Anchor;
        public double IgnoreOldUntil;

        /// <summary>The last accepted position, or the one to which the player was sent back.</summary>
        public Vector3? Last;
        public double NextReturn;
        public Allowance Way = new(TopSpeed, LongestStep);

        public bool HasGood => HasAnchor;
    }
}
