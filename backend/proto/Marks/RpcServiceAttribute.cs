namespace Korvanth.RpcSupport;

/// <summary>The name of a remote service. Placed on the interface that client and server share, or on the service itself.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class RpcServiceAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
