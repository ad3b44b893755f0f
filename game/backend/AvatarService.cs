using Korvanth.Zenk;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Player.Events;

namespace Korvanth.Vashmere.Zenk;

/// <summary>The one place where screens ask for pictures of players and clans, and hear of those that have come.</summary>
public sealed class AvatarService : LazySingleton<AvatarService>
{
    private bool _subscribed;

    /// <summary>A map from a picture's id to its file, for each batch that was loaded.</summary>
    public event Action<IReadOnlyDictionary<string, byte[]>>? AvatarsLoaded;

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    protected override void OnDestroyed()
    {
        Unsubscribe();
        base.OnDestroyed();
    }

    public void LoadAvatar(ZenkAvatar avatar, ZenkCacheMode cacheMode)
    {
        var backend = ZenkAvatarService.Instance!;
        if (!_subscribed)
        {
            backend.AvatarsLoadedEvent.AddListener(OnAvatarsLoaded);
            _subscribed = true;
        }
        EngineLog.Info("LoadAvatar " + avatar.Id);
        backend.LoadAvatarAsync(avatar, cacheMode);
    }

    private void Unsubscribe()
    {
        if (_subscribed)
            ZenkAvatarService.Instance?.AvatarsLoadedEvent.RemoveListener(OnAvatarsLoaded);
        _subscribed = false;
    }

    private void OnAvatarsLoaded(AvatarLoadedEventArgs batch)
    {
        if (!batch.Success)
            return;
        var pictures = new Dictionary<string, byte[]>();
        foreach (var avatar in batch.Avatars)
            if (avatar.Data != null)
                pictures.TryAdd(avatar.Id, avatar.Data);
        AvatarsLoaded?.Invoke(pictures);
    }
}
