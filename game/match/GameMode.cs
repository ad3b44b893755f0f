namespace Korvanth.Vashmere.Match;

/// <summary>One way to play. Rooms, statistics and texts call it by its <see cref="EngineObject.Name"/>.</summary>
public sealed class GameMode : DataAsset, IGameModeSounds
{
    /// <summary>What runs its matches; each match gets a copy.</summary>
    [Field]
    private GameController _controller = null!;

    /// <summary>Banks of sounds that are loaded for its matches.</summary>
    [Field]
    private string[] _soundBanks = [];

    [Field]
    private string _soundEvent = "";

    /// <summary>Its matches begin with a film.</summary>
    [Field]
    private bool _hasFilm;

    public GameController Controller => _controller;
    public string[] SoundBanks => _soundBanks;

    /// <summary>Music of its decisive minutes; empty for none.</summary>
    public string SoundEvent => _soundEvent;

    public bool HasFilm => _hasFilm;

    public byte MaxPlayers => _controller.MaxPlayers;
    public byte TrTeamSize => (byte)_controller.TrTeamSize;
    public byte CtTeamSize => (byte)_controller.CtTeamSize;

    public string LocalizedName => GameModeLoader.GetGameModeName(Name) is { Length: > 0 } name ? name : Name;
    public string LocalizedDescription => GameModeLoader.GetGameModeDescription(Name);
}
