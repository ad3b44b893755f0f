/*
 * Runs a method marked with RemoteCallAttribute on one of a view's components when a remote call
 * arrives. Call looks the name up in the table that Find builds by reflection for the component's
 * type. RemoteCall.Fit then turns the sent arguments into a full parameter array,
 * IsFromThoseWhoMay checks the sender against the attribute's rule, and the method is invoked. A
 * call that finds no method or does not fit is logged by Warn and returns false.
 */
using System.Reflection;

namespace Korvanth.Vashmere.Photon;

/// <summary>Finds the method for a remote call, checks who has sent it, and converts the arguments to its parameter types.</summary>
internal sealed class RemoteCalls
{
    private static readonly Log _log = Log.GetLogger(nameof(RemoteCalls));
    private static readonly Shared<Type, Dictionary<string, RemoteCall>> _callsOf = new(Find);

    /// <summary>
    /// The key is the method name alone, so a second failure under the same name is not logged,
    /// even on another view or for another reason.
    /// </summary>
    private readonly HashSet<string> _warned = [];

    /// <summary>Returns false if the call does not count.</summary>
    public bool Call(PhotonView view, string methodName, object?[] arguments, PhotonMessageInfo info)
    {
        // The first component that has the name decides. If the arguments don't fit there, later
        // components are not tried.
        foreach (var component in view.GetComponents<Component>())
            if (_callsOf[component.GetType()].TryGetValue(methodName, out var call))
            {
                // The sender check needs the fitted arguments, because it may read a view id from
                // them. A void method returns null, which counts as success; a method rejects the
                // call by returning false. DoNotWrapExceptions lets an exception of the method
                // reach the caller with its own type.
                if (call.Fit(arguments, info) is { } fitting)
                    return call.IsFromThoseWhoMay(view, fitting, info)
                        && call.Method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, fitting, null) is not false;
                Warn(methodName, $"{methodName} on {view} does not take ({string.Join(", ", arguments.Select(a => a?.GetType().Name))}).");
                return false;
            }
        Warn(methodName, $"{view} has no remote call {methodName}.");
        return false;
    }

    // Limited, because other clients can send invalid calls as often as they like.
    private void Warn(string methodName, string text)
    {
        // The count is tested first, so the set stops growing at 100 names and logging ends there.
        if (_warned.Count < 100 && _warned.Add(methodName))
            _log.Warning(text);
    }

    private static Dictionary<string, RemoteCall> Find(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var calls = new Dictionary<string, RemoteCall>();
        // Goes from the derived type up to Component, because reflection on a derived type does
        // not return the private methods of its base classes. TryAdd keeps the first match, so an
        // override wins over the method it overrides.
        for (var level = type; level != null && level != typeof(Component); level = level.BaseType)
            foreach (var method in level.GetMethods(own).Where(method => method.IsDefined(typeof(RemoteCallAttribute))))
                calls.TryAdd(method.Name, new RemoteCall(method));
        return calls;
    }

    private sealed class RemoteCall(MethodInfo method)
    {
        private readonly Type[] _parameters = [.. method.GetParameters().Select(parameter => parameter.ParameterType)];
        private readonly RemoteCallAttribute _rule = method.GetCustomAttribute<RemoteCallAttribute>()!;

        /// <summary>The parameter with the id of the view that the sender must own, or -1.</summary>
        private readonly int _ownedView = Array.FindIndex(
            method.GetParameters(),
            parameter => parameter.Name == method.GetCustomAttribute<RemoteCallAttribute>()!.Of
        );

        public MethodInfo Method { get; } = method;

        /// <summary>
        /// The cast to int relies on Fit having accepted the argument for that parameter. If Of
        /// names no parameter, the sender must own the called view itself.
        /// </summary>
        public bool IsFromThoseWhoMay(PhotonView view, object?[] arguments, PhotonMessageInfo info) =>
            _rule.From switch
            {
                Caller.Anybody => true,
                Caller.Master => info.isFromMaster,
                _ => info.IsFromOwnerOf(_ownedView < 0 ? view.viewID : (int)arguments[_ownedView]!),
            };

        public object?[]? Fit(object?[] arguments, PhotonMessageInfo info)
        {
            // A trailing PhotonMessageInfo is filled in here and not sent. A method with (int,
            // PhotonMessageInfo) therefore takes exactly one sent argument.
            var wantsInfo = _parameters.Length > 0 && _parameters[^1] == typeof(PhotonMessageInfo);
            if (arguments.Length + (wantsInfo ? 1 : 0) != _parameters.Length)
                return null;
            var fitting = new object?[_parameters.Length];
            for (var i = 0; i < arguments.Length; i++)
            {
                var (value, type) = (arguments[i], _parameters[i]);
                // Enums are sent as their underlying numbers.
                if (type.IsEnum && value?.GetType() == Enum.GetUnderlyingType(type))
                    value = Enum.ToObject(type, value);
                // Null fits reference types but no value type, not even int?. Numbers are not
                // widened: a byte does not fit an int parameter.
                if (value == null ? type.IsValueType : !type.IsInstanceOfType(value))
                    return null;
                fitting[i] = value;
            }
            if (wantsInfo)
                fitting[^1] = info;
            return fitting;
        }
    }
}
