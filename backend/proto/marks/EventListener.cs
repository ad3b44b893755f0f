namespace Korvanth.RpcSupport;

/// <summary>Gives the name under which the backend addresses a listener of its events.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class EventListener(string name) : Attribute
{
    public string Name { get; } = name;
}
