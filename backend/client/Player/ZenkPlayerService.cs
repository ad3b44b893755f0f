/*
 * Holds the signed-in player and sends their changes to the backend. Load must have run before the
 * setters that touch Player, because they expect it to be non-null. These make the blocking
 * request inside ZenkApi.Async and change the shared object only after it returns, so a failed
 * request leaves the old value. Kicks and bans come in through a private listener, which raises
 * them again as this service's events.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Player.Events;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Player;

/// <summary>
/// The signed-in player. Every load creates a new object. The player's own changes appear when the backend has accepted them.
/// </summary>
public sealed class ZenkPlayerService : ZenkService<ZenkPlayerService>
{
    public readonly ZenkEvent<PlayerKickedEventArgs> PlayerKickedEvent = new();
    public readonly ZenkEvent<PlayerBannedEventArgs> PlayerBannedEvent = new();
    public readonly ZenkEvent<DeviceBannedEventArgs> DeviceBannedEvent = new();

    private readonly PlayerRemoteService _playerRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly PlayerRemoteEventListener _playerEventListener;

    /// <summary>
    /// Created here and not in the field's initialiser, because an initialiser can't refer to this.
    /// </summary>
    public ZenkPlayerService() => _playerEventListener = new PlayerRemoteEventListener(this);

    /// <summary>Null until the first sign-in.</summary>
    public ZenkPlayer? Player { get; set; }

    public override void Load()
    {
        Player = PlayerMapper.Instance.ToLocalOriginal(_playerRemoteService.GetCurrentPlayer(default));
        ZenkAvatarService.Instance!.LoadAvatar(Player.Avatar, ZenkCacheMode.Use);
    }

    /// <summary>Reads the time in the game again, which grows with every match.</summary>
    public Task UpdateTimeInGame() =>
        ZenkApi.Async(() =>
        {
            // The request comes before Player is read. If a load replaces the object during the
            // request, the time goes into the new one.
            var time = _playerRemoteService.GetCurrentPlayer(default).TimeInGame;
            Player!.TimeInGame = time;
        });

    /// <summary>
    /// The array is new at each read, but the listener in it is the same object, so UnbindEvents
    /// removes what BindEvents has added.
    /// </summary>
    protected override object[] Listeners => [_playerEventListener];

    public Task SetName(string name) =>
        ZenkApi.Async(() =>
        {
            _playerRemoteService.SetPlayerName(name, default);
            Player!.Name = name;
        });

    /// <summary>
    /// A null image throws at the call itself, not through the returned task.
    /// </summary>
    public Task SetAvatar(byte[] avatar)
    {
        ArgumentNullException.ThrowIfNull(avatar);
        return ZenkApi.Async(() =>
        {
            // The backend assigns the id, so the avatar object and the cache entry can only be
            // made after the upload.
            var id = _playerRemoteService.SetPlayerAvatar(avatar, default);
            Player!.Avatar = ZenkAvatar.Create(id, avatar);
            ZenkAvatarService.Instance!.SaveToCache(id, avatar);
        });
    }

    /// <summary>The address for push notifications.</summary>
    public Task SetFirebaseToken(string token)
    {
        ArgumentNullException.ThrowIfNull(token);
        return ZenkApi.Async(() => _playerRemoteService.SetPlayerFirebaseToken(token, default));
    }

    public Task SetOnlineStatus() =>
        ZenkApi.Async(() =>
        {
            _playerRemoteService.SetOnlineStatus(default);
            SetStatus(OnlineStatus.StateOnline);
        });

    public Task SetAwayStatus() =>
        ZenkApi.Async(() =>
        {
            _playerRemoteService.SetAwayStatus(default);
            SetStatus(OnlineStatus.StateAway);
        });

    /// <summary>
    /// Creates a status if the player has none. An existing one is changed in place, so its
    /// PlayInGame survives a switch between online and away.
    /// </summary>
    private void SetStatus(OnlineStatus status) => (Player!.PlayerStatus ??= new PlayerStatus()).OnlineStatus = status;

    private sealed class PlayerRemoteEventListener(ZenkPlayerService service) : IInternalRemoteEventListener
    {
        public void OnPlayerKicked(OnPlayerKicked e) => service.PlayerKickedEvent.Invoke(new PlayerKickedEventArgs(e.Message));

        public void OnPlayerBanned(OnPlayerBanned e) =>
            service.PlayerBannedEvent.Invoke(new PlayerBannedEventArgs(e.BanCode, e.Message, e.Until));

        public void OnDeviceBanned(OnDeviceBanned e) => service.DeviceBannedEvent.Invoke(new DeviceBannedEventArgs());
    }
}
