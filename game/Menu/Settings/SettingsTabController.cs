using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The base of all pages of settings. If there are unapplied changes, it asks the player before they leave the page.</summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class SettingsTabController<T> : TabController<T>, ISettingsTab
    where T : SettingsTabController<T>
{
    public virtual Action<bool>? ChangesStateChanged { get; set; }

    public bool HasChanges { get; private set; }

    protected override void OnOpen() => SetHasChanges(false);

    public virtual void Apply() => Apply(null);

    /// <param name="callback">Runs after the settings have been stored. It does not run if that fails.</param>
    public virtual async void Apply(Action? callback)
    {
        var progress = Dialogs.ShowProgress(Texts.Get("Dialogs/Processing"), Texts.Get("Common/PleaseWait"));
        try
        {
            await AsyncDialogs.NextFrame().AsTask();
            await ApplyInternal().AsTask();
            if (this != null)
                SetHasChanges(false);
        }
        catch (Exception failure)
        {
            AsyncDialogs.Report(failure);
            return;
        }
        finally
        {
            progress.IfAlive()?.Hide();
        }
        callback?.Invoke();
    }

    /// <summary>Stores the values of all fields.</summary>
    protected abstract IEnumerator ApplyInternal();

    public abstract void Reset();

    public virtual void MarkChanged() => SetHasChanges(true);

    public virtual void SetHasChanges(bool value)
    {
        HasChanges = value;
        ChangesStateChanged?.Invoke(value);
    }

    public override void CanClose(Action<bool> canClose)
    {
        if (!HasChanges)
        {
            canClose(true);
            return;
        }
        var (yes, no) = (new DialogButton(Texts.Get("Common/Yes")), new DialogButton(Texts.Get("Common/No")));
        Dialogs
            .Show(Texts.Get("Common/Confirmation"), Texts.Get("Common/DoYouWantApplyChanges"), yes, no, Dialogs.Cancel)
            .ShowWithCallback(answer =>
            {
                if (answer == yes)
                    Apply(() => canClose(true));
                else
                    canClose(answer == no);
            });
    }
}
