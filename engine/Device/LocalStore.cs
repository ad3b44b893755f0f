using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Korvanth.Engine;

/// <summary>Small values that the client stores between starts, by key. Every client has its own in its data folder.</summary>
public static class LocalStore
{
    private static readonly PerApp<StoreFile> _file = new(() => new StoreFile(Path.Combine(App.Current.DataFolder, "store.json")));

    public static string GetText(string key, string missing = "") => _file.Value.Get(key) ?? missing;

    public static int GetInt(string key, int missing = 0) =>
        int.TryParse(_file.Value.Get(key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : missing;

    public static void SetText(string key, string value) => _file.Value.Set(key, value);

    public static void SetInt(string key, int value) => _file.Value.Set(key, value.ToString(CultureInfo.InvariantCulture));

    public static bool Has(string key) => _file.Value.Get(key) != null;

    public static void Delete(string key) => _file.Value.Set(key, null);

    /// <summary>Writes to the disk now. This also happens automatically, soon after a change and at the end.</summary>
    public static void Flush() => _file.Value.Flush();

    internal static void Begin(App app)
    {
        var file = _file.Value;
        app.On(
            Stage.Close,
            () =>
            {
                if (Time.FrameCount % 120 == 0)
                    file.Flush();
            }
        );
    }
}

/// <summary>A thread-safe table of texts in a file. The file is always complete, either with the old or the new content.</summary>
internal sealed class StoreFile
{
    private static readonly JsonSerializerOptions _format = new()
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private readonly string _path;
    private readonly SortedDictionary<string, string> _texts;
    private bool _isChanged;

    public StoreFile(string path)
    {
        _path = path;
        _texts = new(Read(path), StringComparer.Ordinal);
    }

    public string? Get(string key)
    {
        lock (_texts)
            return _texts.GetValueOrDefault(key);
    }

    public void Set(string key, string? value)
    {
        lock (_texts)
        {
            if (_texts.GetValueOrDefault(key) == value)
                return;
            if (value == null)
                _texts.Remove(key);
            else
                _texts[key] = value;
            _isChanged = true;
        }
    }

    public void Flush()
    {
        lock (_texts)
        {
            if (!_isChanged)
                return;
            try
            {
                File.WriteAllText(_path + ".new", JsonSerializer.Serialize(_texts, _format));
                File.Move(_path + ".new", _path, overwrite: true);
                _isChanged = false;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // Another program may be using the file. Writing is tried again later.
                EngineLog.Warning($"{_path} cannot be written now: {failure.Message}");
            }
        }
    }

    private static Dictionary<string, string> Read(string path)
    {
        if (!File.Exists(path))
            return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(path)) ?? [];
        }
        catch (JsonException failure)
        {
            // A damaged file must not prevent the game from starting.
            File.Move(path, path + ".damaged", overwrite: true);
            EngineLog.Warning($"{path} could not be read and was put aside: {failure.Message}");
            return [];
        }
    }
}
