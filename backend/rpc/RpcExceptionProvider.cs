namespace Korvanth.RpcSupport;

/// <summary>Knows which failure type stands for which code. Every connection has its own table, since two servers may use one code for two things.</summary>
public sealed class RpcExceptionProvider
{
    private readonly Dictionary<int, Type> _exceptions = [];

    /// <param name="failures">The types that the connection knows besides the transport's own. Each has its own code.</param>
    public RpcExceptionProvider(IEnumerable<Type> failures)
    {
        foreach (var type in TypesBeside<RpcException>().Concat(failures))
            _exceptions.Add(Create(type).Code, type);
    }

    /// <summary>All failure types that share an assembly and a namespace with this one, which is how a server's failures are kept together.</summary>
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
