namespace Korvanth.Vashmere.UI;

/// <summary>A screen that lives in a <see cref="TabBar"/>.</summary>
public interface ITabController : IController
{
    event Action<bool>? VisibilityChanged;
    event Action? NotificationCountChanged;
    void SetTabBar(TabBar tabBar);

    /// <summary>The tab answers, at once or later, whether it may be left.</summary>
    void CanClose(Action<bool> canClose);
    int NotificationCount { get; }

    /// <summary>Shows or hides the tab without closing it.</summary>
    void SetVisible(bool visible);
}

/// <summary>A tab that is pushed over the current one instead of replacing it.</summary>
public interface IOverlayTabController : ITabController, IHasCloseButton;

public interface IHasCloseButton
{
    CloseButton? CloseButton { get; }
}

/// <summary>Hears when the player chooses the tab that he is on already: the way back to its first page.</summary>
public interface IReselectableTab
{
    void OnReselected();
}
