/*
 * Turns a method call of a derived class into a request, and the response into its result. The
 * constructor gets the table of remote methods for the concrete class, which Scan builds from the
 * attributes. Each derived method then passes itself and its arguments to Invoke, which looks up
 * its entry, and RpcCall converts the values, sends the request and waits for the response.
 */
using System.Reflection;
using Korvanth.Base;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.RpcSupport;

/// <summary>
/// Base of all remote services. A derived class has one method for each call of the server. Attributes on the class or its interface
/// contain the names. Calls block, so never use them on the main thread.
/// </summary>
public abstract class RpcService
{
    // Reading the attributes is slow, and the result is the same for every client.
    private static readonly Shared<Type, IReadOnlyDictionary<MethodInfo, RpcParameters>> _declarations = new(Scan);

    private readonly IReadOnlyDictionary<MethodInfo, RpcParameters> _rpcMethods;
    private readonly ClientService _client;

    protected RpcService(ClientService client)
    {
        ArgumentNullException.ThrowIfNull(client);
        _client = client;
        _rpcMethods = _declarations[GetType()];
        // One encrypted method is enough to need the service. RpcCall relies on this check when it
        // uses Encryption without testing for null.
        if (client.Encryption == null && _rpcMethods.Values.Any(method => method.Encryption))
            throw new InvalidOperationException("Encryption service is not initialized");
    }

    /// <param name="method">The method of the derived class.</param>
    /// <param name="arguments">All arguments except the cancellation token.</param>
    protected object? Invoke(MethodBase method, object?[] arguments, CancellationToken ct)
    {
        if (method is not MethodInfo called)
            throw new InvalidOperationException("Incorrect method type");
        // Only public methods with an RpcAttribute are in the table, so a private one ends here
        // even if it is marked.
        if (!_rpcMethods.TryGetValue(called, out var parameters))
            throw new InvalidOperationException(method + " is not Rpc");
        return RpcCall(parameters, arguments, ct);
    }

    private object? RpcCall(RpcParameters method, object?[] arguments, CancellationToken ct)
    {
        // RpcResponses stores responses by this id, so each call needs a new one.
        var request = new RpcRequest
        {
            Id = Guid.NewGuid().ToString(),
            ServiceName = method.ServiceName,
            MethodName = method.MethodName,
        };
        for (var i = 0; i < arguments.Length; i++)
        {
            if (arguments[i] is CancellationToken)
                continue;
            // Converter i belongs to argument i, so the arguments must come in the order of the
            // declaration.
            var value = method.ParamToBytes[i].ToBytes(arguments[i]);
            request.Params.Add(method.Encryption ? _client.Encryption!.Encrypt(value) : value);
        }

        var response = _client.SendRequest(request, ct);
        // Code 2301, for example, becomes StatDefinitionNotFoundRpcException if the client's
        // provider knows the backend's classes, and otherwise a plain RpcException.
        if (response.Exception is { } failure)
            throw _client.ExceptionProvider.Instantiate(failure.Id, failure.Code, new Dictionary<string, string>(failure.Params));
        // Also null when a method has a result but the response contains none. Casting that to a
        // value type throws in the derived method.
        if (method.ReturnFromBytes == null || response.Return == null)
            return null;
        return method.ReturnFromBytes.FromBytes(method.Encryption ? _client.Encryption!.Decrypt(response.Return)! : response.Return);
    }

    private static IReadOnlyDictionary<MethodInfo, RpcParameters> Scan(Type type)
    {
        if (AttributeUtils.GetAttribute<RpcServiceAttribute>(type) is not { } service)
        {
            Logger.Error(type.FullName + " is not rpc service");
            throw new InvalidOperationException("Incorrect rpc service type");
        }
        var methods = new Dictionary<MethodInfo, RpcParameters>();
        foreach (var method in type.GetMethods())
        {
            // GetMethods also returns inherited methods such as ToString, which have no mark.
            if (AttributeUtils.GetAttribute<RpcAttribute>(method) is not { } mark)
            {
                Logger.Debug(method.Name + " skipped");
                continue;
            }
            // Comes before the converters are created, so that an unsupported type is reported
            // with the name of the method.
            Validate(method);
            Logger.Debug(method.Name + " registered");
            methods[method] = new RpcParameters(
                service.Name,
                mark.Name,
                ProtoReflectionUtils.GetParamToBytesMethods(method),
                ProtoReflectionUtils.GetReturnFromBytesMethod(method),
                mark.Encryption
            );
        }
        return methods;
    }

    private static void Validate(MethodInfo method)
    {
        foreach (var parameter in method.GetParameters().Select(parameter => parameter.ParameterType))
            if (parameter != typeof(CancellationToken) && !ProtoReflectionUtils.IsSupportedType(parameter))
                throw new InvalidOperationException(
                    $"Invalid Rpc method argument type, {method.Name}. Unsupported type {parameter.FullName}"
                );
        if (!ProtoReflectionUtils.IsSupportedType(method.ReturnType))
            throw new InvalidOperationException(
                $"Invalid Rpc method return type, {method.Name}. Unsupported type {method.ReturnType.FullName}"
            );
    }
}
