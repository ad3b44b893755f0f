namespace Korvanth.RpcSupport;

/// <summary>
/// Creates the exception for an error code. Every connection has its own table, because the codes of different servers may overlap.
/// </summary>
public sealed class RpcExceptionProvider
{
    private readonly Dictionary<int, Type> _exceptions = [];

    /// <param name="failures">The exception types of the server, in addition to those of the transport. Each has its own code.</param>
    public RpcExceptionProvider(IEnumerable<Type> failures)
    {
        foreach (var type in TypesBeside<RpcException>().Concat(failures))
            _exceptions.Add(Create(type).Code, type);
    }

    /// <summary>All exception types in the same assembly and namespace as this one.</summary>
    public static IEnumerable<Type> TypesBeside<T>()
        where T : RpcException =>
        typeof(T).Assembly.GetTypes().Where(type => type.Namespace == typeof(T).Namespace && type.IsSubclassOf(typeof(RpcException)));

    public RpcException Instantiate(long id, int code, IReadOnlyDictionary<string, string> parameters)
    {
        var exception = _exceptions.TryGetValue(code, out var type) ? Create(type) : new RpcException(code);
        exception.Id = id;
        exception.Parameters = parameters;
        return exception;
    }

    private static RpcException Create(Type type) => (RpcException)Activator.CreateInstance(type)!;
}
