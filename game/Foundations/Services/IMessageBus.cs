namespace Korvanth.Vashmere.Core;

/// <summary>
/// Passes messages between parts of the game that do not know each other. A message reaches the subscribers of exactly its declared type.
/// </summary>
public interface IMessageBus
{
    void Publish<T>(T message);
    void Subscribe<T>(Action<T> handler);
    void Unsubscribe<T>(Action<T> handler);
}
