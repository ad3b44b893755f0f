namespace Korvanth.Vashmere.Match;

/// <summary>A game mode. Rooms, statistics and texts refer to it by its <see cref="EngineObject.Name"/>.</summary>
public sealed class GameMode : DataAsset, IGameModeSounds
{
    /// <summary>The controller of its matches. Each match gets a copy.</summary>
    [Field]
    private GameController _controller = null!;

    /// <summary>The banks of sounds that its matches load.</summary>
    [Field]
    private string[] _soundBanks = [];

    [Field]
    private string _soundEvent = "";

    /// <summary>Its matches begin with a film.</summary>
    [Field]
    private bool _hasFilm;

    public GameController Controller => _controller;
    public string[] SoundBanks => _soundBanks;

    /// <summary>Music for the last minutes of a match. Empty for none.</summary>
    public string SoundEvent => _soundEvent;

    public bool HasFilm => _hasFilm;

    public byte MaxPlayers => _controller.MaxPlayers;
    public byte TrTeamSize => (byte)_controller.TrTeamSize;
    public byte CtTeamSize => (byte)_controller.CtTeamSize;

    public string LocalizedName => GameModeLoader.GetGameModeName(Name) is { Length: > 0 } name ? name : Name;
    public string LocalizedDescription => GameModeLoader.GetGameModeDescription(Name);
}
