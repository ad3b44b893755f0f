using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>Ends the game after a question. Escape does the same on the first page, and leads back to it from all others.</summary>
public sealed class QuitButton : Component
{
    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += Ask;

    // Pages and popups get the key first.
    protected override void OnLateFrame()
    {
        if (Dialogs.AreOpen || PopupMenu.IsAnyOpen || !Input.KeyUp(Key.Escape))
            return;
        Input.Use(Key.Escape);
        var pages = TabBar.RootTab;
        if (pages != null && pages.CurrentTab != pages.DefaultTab)
            pages.SelectDefault();
        else
            Ask();
    }

    private static void Ask()
    {
        // The open page may have changes that are not saved yet.
        if (TabBar.RootTab.IfAlive()?.CurrentTab is { } page)
            page.CanClose(canClose =>
            {
                if (canClose)
                    Confirm();
            });
        else
            Confirm();
    }

    private static void Confirm()
    {
        var quit = new DialogButton(Texts.Get("Quit/Yes"));
        Dialogs
            .Show(Texts.Get("Quit/Title"), Texts.Get("Quit/Text"), quit, new DialogButton(Texts.Get("Quit/No")))
            .ShowWithCallback(answer =>
            {
                if (answer == quit)
                    App.Current.Quit();
            });
    }
}
