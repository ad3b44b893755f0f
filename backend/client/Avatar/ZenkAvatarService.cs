/*
 * Fills ZenkAvatar objects with picture bytes, taking them from files in the cache folder first
 * and then from the CDN or the backend. LoadAvatar does this while the caller waits.
 * LoadAvatarAsync only puts the avatar into one of two queues, one for each cache mode. The job
 * registered in the constructor empties both queues, passes each batch to the same LoadAvatar and
 * then raises AvatarsLoadedEvent. A batch that fails is reported through that event as well.
 */
using System.Collections.Concurrent;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Player.Events;
using Korvanth.Zenk.Settings;

namespace Korvanth.Zenk.Avatar;

/// <summary>
/// Loads avatars of players and clans from the local cache, the backend or a separate server. Lists request them one by one, and the job
/// thread loads them together.
/// </summary>
public sealed class ZenkAvatarService : ZenkService<ZenkAvatarService>
{
    /// <summary>
    /// 1,048,576 bytes. HttpClient fails a longer response from the CDN, Fetch catches that, and
    /// the avatar stays without data.
    /// </summary>
    private const int MaxPictureSize = 1024 * 1024;

    public readonly ZenkEvent<AvatarLoadedEventArgs> AvatarsLoadedEvent = new();

    private readonly string _path;
    /// <summary>
    /// Requests whose pictures are written to the cache folder after they were fetched.
    /// </summary>
    private readonly ConcurrentQueue<ZenkAvatar> _asyncUseCacheType = new();
    /// <summary>
    /// Requests whose fetched pictures are kept in memory only.
    /// </summary>
    private readonly ConcurrentQueue<ZenkAvatar> _asyncByPassCacheType = new();
    private readonly AvatarRemoteService _avatarRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly Lock _cdnLock = new();
    /// <summary>
    /// Becomes true once the settings were readable, even if they contain no address. The choice
    /// between CDN and backend is then final for this object.
    /// </summary>
    private bool _cdnInitialized;
    private HttpClient? _cdnClient;

    public ZenkAvatarService(string path)
    {
        ArgumentNullException.ThrowIfNull(path);
        _path = Path.Combine(path, "zenk_avatars");
        Directory.CreateDirectory(_path);
        Logger.Debug("ZenkAvatars path is " + _path);
        ZenkPlayerApi.Instance.AddJob(ProcessQueue);
    }

    /// <summary>Avatars are loaded from a separate server instead of the backend.</summary>
    public bool IsCDN => Cdn != null;

    private HttpClient? Cdn
    {
        get
        {
            // Callers on several threads may ask at once. The lock makes them share one client.
            lock (_cdnLock)
            {
                // The local player's avatar may be requested before the settings are loaded. Decide later in that case.
                if (!_cdnInitialized && ZenkSettingsService.Instance is { IsLoaded: true } settings)
                {
                    _cdnInitialized = true;
                    if (settings.GetStringSetting(SettingKeys.AvatarsUrl) is { Length: > 0 } url)
                        _cdnClient = new HttpClient { BaseAddress = new Uri(url), MaxResponseContentBufferSize = MaxPictureSize };
                }
                // Null means the backend is used, either because no address is set or because the
                // settings are not loaded yet.
                return _cdnClient;
            }
        }
    }

    public override void Load() { }

    public override void Destroy()
    {
        base.Destroy();
        _cdnClient?.Dispose();
    }

    /// <summary>Loads the avatar before it returns.</summary>
    public void LoadAvatar(ZenkAvatar? avatar, ZenkCacheMode cacheMode)
    {
        if (avatar != null)
            LoadAvatar([avatar], cacheMode);
    }

    /// <inheritdoc cref="LoadAvatar(ZenkAvatar?, ZenkCacheMode)"/>
    public void LoadAvatar(IEnumerable<ZenkAvatar> avatars, ZenkCacheMode cacheMode)
    {
        // Skips null entries, empty ids and avatars that already have data. The list is built
        // here, so the checks below work on the same avatars although their Data changes.
        var wanted = avatars.Where(avatar => avatar is { Id.Length: > 0, Data: null }).ToList();
        foreach (var avatar in wanted.Where(avatar => IsCached(avatar.Id)))
            avatar.Data = GetFromCache(avatar.Id);

        // Ids that IsCacheable rejects are never cached, so they always end up here and are
        // requested from the server.
        var missing = wanted.FindAll(avatar => !IsCached(avatar.Id));
        if (missing.Count == 0)
            return;
        var found = GetFromServer(missing.Select(avatar => avatar.Id));
        // An avatar without an answer, or with an empty one, keeps Data null and is therefore
        // requested again by the next call.
        foreach (var avatar in missing)
            if (found.TryGetValue(avatar.Id, out var bytes) && bytes is { Length: > 0 })
            {
                if (cacheMode == ZenkCacheMode.Use)
                    SaveToCache(avatar.Id, bytes);
                avatar.Data = bytes;
            }
    }

    /// <summary>Requests an avatar. <see cref="AvatarsLoadedEvent"/> reports the result.</summary>
    public void LoadAvatarAsync(ZenkAvatar player, ZenkCacheMode cacheMode)
    {
        var queue = cacheMode == ZenkCacheMode.Use ? _asyncUseCacheType : _asyncByPassCacheType;
        // Contains compares references, so two objects with the same id are both queued and both
        // filled. If two threads add the same object at once, the set built by Take removes the
        // duplicate.
        if (!queue.Contains(player))
            queue.Enqueue(player);
    }

    public void SaveToCache(string avatarId, byte[]? bytes)
    {
        if (bytes == null || !IsCacheable(avatarId))
            return;
        // A failed write is only logged. LoadAvatar still hands out the bytes, and the picture is
        // fetched again when another object needs it.
        try
        {
            // Writes to another file first, so that nobody reads an incomplete one.
            var unfinished = Path.Combine(_path, Path.GetRandomFileName());
            File.WriteAllBytes(unfinished, bytes);
            // The temporary file lies in the same folder, so this is a rename that replaces an
            // older picture with the same id.
            File.Move(unfinished, GetAvatarPath(avatarId), true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Logger.Error(e);
        }
    }

    /// <summary>
    /// Returns an empty array, not null, when the file can't be read. A missing file also counts as
    /// an IOException, so LoadAvatar asks IsCached first.
    /// </summary>
    public byte[] GetFromCache(string avatarId)
    {
        try
        {
            return File.ReadAllBytes(GetAvatarPath(avatarId));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Logger.Error(e);
            return [];
        }
    }

    public bool IsCached(string avatarId) => IsCacheable(avatarId) && File.Exists(GetAvatarPath(avatarId));

    public string GetAvatarPath(string avatarId) => Path.Combine(_path, avatarId + ".jpg");

    /// <summary>
    /// Ids that could not be loaded are missing from the result. Callers must use TryGetValue.
    /// </summary>
    public IReadOnlyDictionary<string, byte[]?> GetFromServer(IEnumerable<string> avatarIds)
    {
        if (Cdn is { } cdn)
            return Download(cdn, avatarIds);
        var found = new Dictionary<string, byte[]?>();
        var missing = avatarIds.ToHashSet();
        int before;
        // Large requests are answered in several parts.
        do
        {
            before = missing.Count;
            foreach (var avatar in _avatarRemoteService.GetAvatars([.. missing], default) ?? [])
            {
                found[avatar.Id] = avatar.Avatar.ToByteArray();
                missing.Remove(avatar.Id);
            }
        } while (missing.Count > 0 && missing.Count < before);
        return found;
    }

    // The ids come from other players and are used as file names, so they must be checked.
    private static bool IsCacheable(string id) =>
        id.Length is > 0 and <= 128 && id.All(c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_');

    /// <summary>
    /// Starts a request for each id and blocks until the last has ended. The dictionary is
    /// concurrent because the requests may finish on different threads.
    /// </summary>
    private static ConcurrentDictionary<string, byte[]?> Download(HttpClient cdn, IEnumerable<string> avatarIds)
    {
        var found = new ConcurrentDictionary<string, byte[]?>();
        // Fetch catches its own exceptions, so one failed picture neither throws here nor loses
        // the others.
        Task.WaitAll(avatarIds.Select(Fetch));
        return found;

        async Task Fetch(string id)
        {
            try
            {
                var address = new Uri(cdn.BaseAddress!, id);
                // An id can change the folder when it is combined with the base address. For
                // example, "../x" leads to the parent folder and is refused.
                if (!cdn.BaseAddress!.IsBaseOf(address))
                    throw new InvalidOperationException("It lies outside the server's folder");
                found[id] = await cdn.GetByteArrayAsync(address);
                Logger.Debug($"Avatar {id} loaded successfully");
            }
            catch (Exception e)
            {
                Logger.Debug($"Avatar {id} load failed, cause: {e}");
            }
        }
    }

    private void ProcessQueue()
    {
        // Both queues are emptied before the slow loading starts. Requests that arrive meanwhile
        // wait for the next run.
        var toKeep = Take(_asyncUseCacheType);
        var toShow = Take(_asyncByPassCacheType);
        LoadBatch(toKeep, ZenkCacheMode.Use);
        LoadBatch(toShow, ZenkCacheMode.ByPass);
    }

    private static HashSet<ZenkAvatar> Take(ConcurrentQueue<ZenkAvatar> queue)
    {
        var taken = new HashSet<ZenkAvatar>();
        while (queue.TryDequeue(out var avatar))
            taken.Add(avatar);
        return taken;
    }

    private void LoadBatch(HashSet<ZenkAvatar> avatars, ZenkCacheMode cacheMode)
    {
        if (avatars.Count == 0)
            return;
        Exception? failure = null;
        try
        {
            LoadAvatar(avatars, cacheMode);
        }
        catch (Exception e)
        {
            // Keeping the exception lets the listeners learn about the failure and the second
            // batch still run.
            failure = e;
        }
        AvatarsLoadedEvent.Invoke(new AvatarLoadedEventArgs(avatars, failure));
    }
}
