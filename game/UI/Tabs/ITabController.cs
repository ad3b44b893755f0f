namespace Korvanth.Vashmere.UI;

/// <summary>A screen that belongs to a <see cref="TabBar"/>.</summary>
public interface ITabController : IController
{
    event Action<bool>? VisibilityChanged;
    event Action? NotificationCountChanged;
    void SetTabBar(TabBar tabBar);

    /// <summary>
    /// Asks whether the player may leave the tab. The callback may run later, for example after a question to the player.
    /// </summary>
    void CanClose(Action<bool> canClose);
    int NotificationCount { get; }

    /// <summary>Shows or hides the tab without closing it.</summary>
    void SetVisible(bool visible);
}

/// <summary>A screen that covers the current tab instead of replacing it.</summary>
public interface IOverlayTabController : ITabController, IHasCloseButton;

public interface IHasCloseButton
{
    CloseButton? CloseButton { get; }
}

/// <summary>A tab that returns to its first page when the player clicks its button again.</summary>
public interface IReselectableTab
{
    void OnReselected();
}

/// <summary>A page over the current tab that receives news from the backend. After a lost connection it has to ask for them again.</summary>
public interface IReloadable
{
    void Reload();
}
