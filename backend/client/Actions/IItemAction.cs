namespace Korvanth.Zenk.Actions;

/// <summary>An action for a clan or a request. The same object is used for all of them.</summary>
public interface IItemAction<TId, TItem>
{
    TId ActionType { get; }
    string LocalizedText { get; }
    Task Execute(TItem item);
    bool IsAvailable(TItem item);
}
