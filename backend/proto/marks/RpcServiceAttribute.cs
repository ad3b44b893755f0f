namespace Korvanth.RpcSupport;

/// <summary>Gives the name under which the backend knows a remote service. Stands on the service's interface, which client and server share, or on the service itself.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class RpcServiceAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
