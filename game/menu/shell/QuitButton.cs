using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>Ends the game after a question. Escape does the same when there is nothing left to close.</summary>
public sealed class QuitButton : Component
{
    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += Ask;

    // Pages and popups get the key first.
    protected override void OnLateFrame()
    {
        if (Dialogs.AreOpen || PopupMenu.IsAnyOpen || !Input.KeyUp(Key.Escape))
            return;
        Input.Use(Key.Escape);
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
