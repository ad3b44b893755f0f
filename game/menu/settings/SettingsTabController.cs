using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>A page of settings. It knows whether the player has changed something, and does not let them leave without a question.</summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class SettingsTabController<T> : TabController<T>, ISettingsTab
    where T : SettingsTabController<T>
{
    public virtual Action<bool>? ChangesStateChanged { get; set; }

    public bool HasChanges { get; private set; }

    protected override void OnOpen() => SetHasChanges(false);

    public virtual void Apply() => Apply(null);

    /// <param name="callback">Not called when the values could not be stored: the player's changes still wait then.</param>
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

    /// <summary>Stores what the fields show.</summary>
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
