using System.Globalization;

namespace Korvanth.Vashmere.UI;

/// <summary>The button of a tab. It shows whether the tab is selected, and its number of notifications.</summary>
public abstract class TabButton : View
{
    public ITabController? TabController { get; private set; }

    public abstract void SetSelected(bool selected);

    public abstract void SetNotificationCount(int count);

    /// <summary>The button that selects the tab.</summary>
    public abstract Button ButtonControl { get; }

    public virtual void SetTabController(ITabController controller)
    {
        TabController = controller;
        SetSelected(false);
        SetNotificationCount(controller.NotificationCount);
        controller.NotificationCountChanged += () => SetNotificationCount(controller.NotificationCount);
    }

    public virtual void SetAvailable(bool available)
    {
        SceneObject.SetActive(available);
        if (available)
            SetNotificationCount(TabController?.NotificationCount ?? 0);
    }

    protected static string FormatCount(int count) => count.ToString(CultureInfo.InvariantCulture);
}
