using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>What the player sees over the picture, and what its buttons do.</summary>
public abstract partial class GameController
{
    public PlayerControls PlayerControls { get; private set; } = null!;

    private static Transform Canvas => GameHudContainer.Instance!.Transform;

    /// <summary>Brings all screens of the match, one after the other.</summary>
    protected virtual IEnumerator InitHud()
    {
        yield return CreateControls();
        yield return CreateTeamSelectHud();
        PlayerControls.Transform.SetFirst();
        PlayerControls.SetPlayer(null);
    }

    protected virtual IEnumerator CreateControls()
    {
        yield return PlayerControls.Load(Canvas, "Controls");
        PlayerControls = PlayerControls.Instance!;
        PlayerControls.InputReady = OnPlayerInput;
        if (GetLocalPlayer().IsBot())
            PlayerControls.SetSourceType(InputSource.InputSimulator);
    }

    protected virtual IEnumerator CreateGameHud() => throw new NotImplementedException();

    protected virtual IEnumerator CreateGameButtons() => throw new NotImplementedException();

    protected virtual IEnumerator CreateChatHud() => throw new NotImplementedException();

    protected virtual IEnumerator CreateFinalHud() => throw new NotImplementedException();

    protected virtual IEnumerator CreateSpectatorHud() => throw new NotImplementedException();

    private IEnumerator CreateTeamSelectHud()
    {
        yield return TeamSelectHud.Load(Canvas);
        InitTeamSelectHud();
    }

    protected virtual void InitTeamSelectHud()
    {
        var hud = TeamSelectHud.Instance!;
        hud.Initialize();
        hud.VisibilityChanged += DisableControlsHandler(hud);
    }

    /// <summary>While such a screen is open, the player cannot do anything.</summary>
    private Action<bool> DisableControlsHandler(object screen) =>
        isVisible =>
        {
            if (isVisible)
                PlayerControls.AddControlsBlocker(screen);
            else
                PlayerControls.RemoveControlsBlocker(screen);
        };

    protected virtual void InitWeaponBuyHud() => throw new NotImplementedException();

    /// <summary>All screens are there: takes the views that this match needs, and joins them to their buttons.</summary>
    protected virtual void InitHudViews() { }

    protected virtual void InitStatistics() => throw new NotImplementedException();

    protected virtual void InitPause() => throw new NotImplementedException();

    protected virtual void InitPersonalStats() => throw new NotImplementedException();

    protected virtual void InitRadar() => throw new NotImplementedException();

    protected virtual void InitGameLogs() => throw new NotImplementedException();

    protected virtual void InitVoting() => throw new NotImplementedException();

    protected virtual void InitMarkers() => throw new NotImplementedException();

    protected virtual void AddMarkerPresenters() => throw new NotImplementedException();

    protected virtual void RegisterHudComponents()
    {
        foreach (var piece in GetHudComponents())
            PlayerControls.Hud.AddComponent(piece);
    }

    /// <summary>Pieces of the display that follow whoever is watched.</summary>
    protected virtual List<IHudComponent> GetHudComponents() => throw new NotImplementedException();

    /// <summary>Once a frame, before the local player does what it says.</summary>
    protected virtual void OnPlayerInput(PlayerInput input) { }

    /// <summary>Asks whether he really wants to leave.</summary>
    public virtual Dialog CreateExitDialog() =>
        Dialogs.Confirm(Texts.Get("Common/Confirmation"), Texts.Get("Dialogs/ExitGameConfirmation"));

    protected virtual void OnStatisticsButtonDown() => throw new NotImplementedException();

    protected virtual void OnStatisticsButtonUp() => throw new NotImplementedException();
}
