/*
 * Passes avatar requests to the backend and republishes its answers to all screens. LoadAvatar
 * returns nothing: the pictures arrive later through OnAvatarsLoaded, which raises AvatarsLoaded
 * for every listener, so a screen has to look for its own id in the dictionary.
 */
using Korvanth.Zenk;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Player.Events;

namespace Korvanth.Vashmere.Zenk;

/// <summary>Loads the avatars of players and clans for all screens.</summary>
public sealed class AvatarService : LazySingleton<AvatarService>
{
    private static readonly Log _log = Log.GetLogger(nameof(AvatarService));

    /// <summary>
    /// Without this flag, each call of LoadAvatar would add the listener again.
    /// </summary>
    private bool _subscribed;

    /// <summary>Raised when avatars have been loaded. The dictionary contains the picture files by avatar id.</summary>
    public event Action<IReadOnlyDictionary<string, byte[]>>? AvatarsLoaded;

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    protected override void OnDestroyed()
    {
        Unsubscribe();
        // The base class clears the shared instance here, so the next use of Instance creates a
        // new service.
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
        _log.Info("LoadAvatar " + avatar.Id);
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
        // Avatars without data are left out, and the first of two equal ids wins.
        foreach (var avatar in batch.Avatars)
            if (avatar.Data != null)
                pictures.TryAdd(avatar.Id, avatar.Data);
        AvatarsLoaded?.Invoke(pictures);
    }
}
