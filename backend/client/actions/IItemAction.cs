namespace Korvanth.Zenk.Actions;

/// <summary>Something that the player can do with a clan or with a request. One object serves all of them.</summary>
public interface IItemAction<TId, TItem>
{
    TId ActionType { get; }
    string LocalizedText { get; }
    Task Execute(TItem item);
    bool IsAvailable(TItem item);
}
