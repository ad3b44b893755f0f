using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;

namespace Korvanth.Vashmere.Main.Clan.Actions;

/// <summary>A button for the first action in its list that is possible for an item. It is hidden if none is.</summary>
public abstract class FirstActionButton<TId, TItem> : Component
    where TItem : class
{
    private static readonly Log _log = Log.GetLogger(nameof(FirstActionButton<,>));

    [Field]
    private ButtonEx _buttonEx = null!;

    private TItem? _item;
    private IItemAction<TId, TItem>? _action;

    /// <summary>The possible actions, most important first.</summary>
    protected abstract IEnumerable<IItemAction<TId, TItem>> Actions { get; }

    protected override void OnCreated() => _buttonEx.Clicked += OnClick;

    protected void SetItem(TItem item)
    {
        _item = item;
        _action = Actions.FirstOrDefault(action => action.IsAvailable(item));
        SceneObject.SetActive(_action != null);
        if (_action != null)
            _buttonEx.Label!.Text = _action.LocalizedText;
    }

    /// <summary>Called when the action has ended, even if it has failed.</summary>
    protected abstract void OnExecuted(TId id, TItem item);

    private async void OnClick()
    {
        if (_action is not { } action || _item is not { } item)
            return;
        try
        {
            await action.Execute(item);
            if (this != null)
                OnExecuted(action.ActionType, item);
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
        }
    }
}
