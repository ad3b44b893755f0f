using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tools;

/// <summary>
/// Shows five copies of the local player in front of them. They repeat everything, each a little later than the one before. They are
/// played back like the players of other clients, so a developer can look at their own movements as others see them.
/// </summary>
public sealed class PlaybackCopies : IPlayerListener
{
    /// <summary>The number of the first copy. No real player has such a high number.</summary>
    private const int FirstNumber = 1001;

    /// <summary>How much later each copy acts than the one before, in seconds. The first is as late as other players.</summary>
    private const float TimeBetween = 0.1f;

    /// <summary>The position of the first copy relative to the player, in metres.</summary>
    private static readonly Vector3 _firstPlace = new(-2, 0, 4);

    private readonly List<PlayerController> _copies = [];

    /// <summary>The place of each copy relative to the player.</summary>
    private readonly Dictionary<PlayerController, Vector3> _places = [];
    private TestPlayerSync? _sync;
    private float _usualDelay;

    /// <summary>Shows the copies, or removes them.</summary>
    /// <param name="exact">Whether they show the player's animation in every frame. Other clients only know it from the snapshots.</param>
    public void Toggle(PlayerController player, bool exact)
    {
        if (_copies.Count > 0)
        {
            Remove();
            return;
        }
        PlayerManager.Instance.AddListener(this);
        PlayerManager.Instance.SnapshotApplied += MoveToItsPlace;
        _sync = new SceneObject(nameof(PlaybackCopies)).AddComponent<TestPlayerSync>();
        (_sync.sourcePlayer, _sync.sendHistory) = (player, exact);
        _sync.targetPlayer1 = Copy(player);
        _sync.targetPlayer2 = Copy(player);
        _sync.targetPlayer3 = Copy(player);
        _sync.targetPlayer4 = Copy(player);
        _sync.targetPlayer5 = Copy(player);
    }

    private CharacterPlayer Copy(PlayerController player)
    {
        var copy = PlayerManager
            .Instance.TakeFromPool(player.SceneObject.Name, player.Transform.Position, player.Transform.Rotation)
            .GetRequireComponent<PlayerController>();
        _places[copy] = Vector3.Transform(_firstPlace + Vector3.UnitX * _copies.Count, player.Transform.Rotation);
        _copies.Add(copy);
        var owner = new PhotonPlayer(false, FirstNumber + _copies.Count, new() { [MatchKeys.Team] = (byte)player.Team });
        owner.SetHealth(PlayerController.MaxHealth);
        copy.View.owner = owner;
        foreach (var part in copy.GetComponents<PhotonBehavior>())
            part.OnNetworkInstantiate(default);
        var playback = copy.GetRequireComponent<CharacterPlayer>();
        _usualDelay = playback.InterpolationDelay;
        playback.InterpolationDelay = _copies.Count * TimeBetween;
        return playback;
    }

    private void MoveToItsPlace(PlayerController copy, PlayerSnapshot snapshot)
    {
        if (_places.TryGetValue(copy, out var place))
            copy.Transform.Position += place;
    }

    private void Remove()
    {
        PlayerManager.Instance.SnapshotApplied -= MoveToItsPlace;
        PlayerManager.Instance.RemoveListener(this);
        EngineObject.Destroy(_sync!.SceneObject);
        foreach (var copy in _copies)
        {
            copy.GetRequireComponent<CharacterPlayer>().InterpolationDelay = _usualDelay;
            PlayerManager.Instance.ReturnToPool(copy.SceneObject);
            copy.View.owner = null;
        }
        _copies.Clear();
        _places.Clear();
    }

    /// <summary>The copies must not stop the player or their shots.</summary>
    public void OnRemotePlayerInstantiated(PlayerController player)
    {
        if (_copies.Contains(player))
            player.GetRequireComponent<CharacterCapsule>().Enabled = player.Hit.TriggerCollider.Enabled = false;
    }

    public void OnLocalPlayerDestroyed(PlayerController player) => Remove();

    public void OnLocalPlayerInstantiated(PlayerController player) { }

    public void OnRemotePlayerDestroyed(PlayerController player) { }
}
