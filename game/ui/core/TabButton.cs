using System.Globalization;

namespace Korvanth.Vashmere.UI;

/// <summary>The button of one tab: whether it is the chosen one, and how much news it has.</summary>
public abstract class TabButton : View
{
    public ITabController? TabController { get; private set; }

    public abstract void SetSelected(bool selected);

    public abstract void SetNotificationCount(int count);

    /// <summary>What the bar listens to.</summary>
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
