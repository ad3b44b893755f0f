using System.Collections;
using System.Reflection;
using System.Reflection.Emit;

namespace Korvanth.Engine;

/// <summary>
/// Copies trees of objects with their content. References within the tree point to the copy, all others remain. Records and lists are
/// copied, assets are shared.
/// </summary>
internal static class Cloning
{
    private static readonly Shared<Type, Copier> _copiers = new(static type => new Copier(type));
    private static readonly Shared<Type, bool> _isShared = new(IsSharedType);

    /// <summary>
    /// Returns a copy without parent or scene. For a component the whole object is copied, and the component of the copy is returned.
    /// </summary>
    public static T CopyTree<T>(T source)
        where T : EngineObject
    {
        if (source is Component { IsDoomed: true })
            throw new DestroyedException($"{source} is about to be destroyed; it cannot be copied.");
        var pairs = new List<Component>();
        CopyObject(source as SceneObject ?? ((Component)(EngineObject)source).SceneObject, pairs);
        var copy = (T)source.Twin!;
        Fill(pairs);
        return copy;
    }

    /// <summary>Copies several trees that may refer to each other.</summary>
    public static SceneObject[] CopyTrees(List<SceneObject> sources)
    {
        var pairs = new List<Component>();
        var copies = sources.ConvertAll(s => CopyObject(s, pairs));
        Fill(pairs);
        return [.. copies];
    }

    /// <summary>Copies the content of one component, except its position.</summary>
    public static void CopyContent(Component source, Component copy)
    {
        source.Twin = copy;
        source.SceneObject.Twin = copy.SceneObject;
        _copiers[source.GetType()].Copy(copy, source);
        source.Twin = source.SceneObject.Twin = null;
        (copy as IAfterLoad)?.AfterLoad();
    }

    public static T CopyRecord<T>(T source)
        where T : class => (T)CopyOf(source)!;

    public static T CopyAsset<T>(T source)
        where T : EngineObject
    {
        var copy = (T)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        copy.Name = source.Name;
        _copiers[source.GetType()].Copy(copy, source);
        (copy as IAfterLoad)?.AfterLoad();
        return copy;
    }

    private static SceneObject CopyObject(SceneObject source, List<Component> sources)
    {
        var copy = new SceneObject(source.Name, source.Transform.MakeLike()) { Layer = source.Layer, Tag = source.Tag };
        source.Twin = copy;
        // Most lists never grow afterwards, and there are thousands of them.
        copy.Components.Capacity = source.Components.Count;
        copy.Transform.Children.Capacity = source.Transform.Children.Count;
        foreach (var component in source.Components)
        {
            if (component.IsGone || component.IsDoomed)
                continue;
            component.Twin = component is Transform ? copy.Transform : copy.Make(component.GetType());
            sources.Add(component);
        }
        foreach (var child in source.Transform.Children)
            if (!child.SceneObject.IsDoomedItself)
                CopyObject(child.SceneObject, sources).Transform.Hang(copy.Transform);
        copy.SetActiveBeforeLife(source.ActiveSelf);
        return copy;
    }

    private static void Fill(List<Component> sources)
    {
        foreach (var source in sources)
            _copiers[source.GetType()].Copy(source.Twin!, source);
        // Hooks may copy the same tree again, so its marks go first.
        List<IAfterLoad>? loaded = null;
        foreach (var source in sources)
        {
            if (source.Twin is IAfterLoad indexed)
                (loaded ??= []).Add(indexed);
            source.Twin = null;
            source.SceneObject.Twin = null;
        }
        if (loaded != null)
            foreach (var copy in loaded)
                Guard.Try(copy, static c => c.AfterLoad());
    }

    /// <summary>Copies the content of one class.</summary>
    private sealed class Copier(Type type)
    {
        /// <summary>To compile a method costs as much as this many slow copies. Most screens are copied once.</summary>
        private const int SlowCopies = 60;

        private readonly ContentMember[] _members = ContentMember.Of(type);
        private Action<object, object>? _compiled;
        private int _copies;

        public void Copy(object copy, object source)
        {
            if (_compiled == null && ++_copies > SlowCopies)
                _compiled = Compile(type);
            if (_compiled != null)
                _compiled(copy, source);
            else
                foreach (var member in _members)
                    member.Set(copy, CopyOf(member.Get(source)));
        }
    }

    // Plain values go over directly, everything else through a call that knows about copies.
    private static Action<object, object> Compile(Type type)
    {
        var method = new DynamicMethod("copy_" + type.Name, null, [typeof(object), typeof(object)], type, true);
        var il = method.GetILGenerator();
        foreach (var member in ContentMember.Of(type))
        {
            var info = member.Info;
            var owner = info.DeclaringType!;
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(owner.IsValueType ? OpCodes.Unbox : OpCodes.Castclass, owner);
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(owner.IsValueType ? OpCodes.Unbox : OpCodes.Castclass, owner);
            if (info is FieldInfo field)
                il.Emit(OpCodes.Ldfld, field);
            else
                il.Emit(owner.IsValueType ? OpCodes.Call : OpCodes.Callvirt, ((PropertyInfo)info).GetGetMethod(true)!);
            if (!_isShared[member.Type])
            {
                if (member.Type.IsValueType)
                    il.Emit(OpCodes.Box, member.Type);
                il.Emit(OpCodes.Call, member.Type.IsAssignableTo(typeof(EngineObject)) ? _twinOf : _copyOf);
                il.Emit(OpCodes.Unbox_Any, member.Type);
            }
            if (info is FieldInfo target)
                il.Emit(OpCodes.Stfld, target);
            else
                il.Emit(owner.IsValueType ? OpCodes.Call : OpCodes.Callvirt, ((PropertyInfo)info).GetSetMethod(true)!);
        }
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object>>();
    }

    private static readonly MethodInfo _twinOf = ((Func<EngineObject?, EngineObject?>)TwinOf).Method;
    private static readonly MethodInfo _copyOf = ((Func<object?, object?>)CopyOf).Method;

    private static EngineObject? TwinOf(EngineObject? value) => value?.Twin ?? value;

    private static object? CopyOf(object? value)
    {
        if (value is EngineObject o)
            return o.Twin ?? o;
        if (value is null || _isShared[value.GetType()])
            return value;
        if (value is Array array)
        {
            var copy = (Array)array.Clone();
            if (!_isShared[array.GetType().GetElementType()!])
                for (int i = 0; i < copy.Length; i++)
                    copy.SetValue(CopyOf(copy.GetValue(i)), i);
            return copy;
        }
        var record = Activator.CreateInstance(value.GetType(), nonPublic: true)!;
        if (value is IList list)
            foreach (var item in list)
                ((IList)record).Add(CopyOf(item));
        else
        {
            _copiers[value.GetType()].Copy(record, value);
            (record as IAfterLoad)?.AfterLoad();
        }
        return record;
    }

    /// <summary>Types whose values can be shared between original and copy: simple values, assets and immutable objects.</summary>
    private static bool IsSharedType(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(decimal))
            return true;
        if (type.IsAssignableTo(typeof(EngineObject)))
            return !type.IsAssignableTo(typeof(Component)) && type != typeof(SceneObject) && type != typeof(EngineObject);
        if (type.IsArray || type.IsInterface || type == typeof(object) || type.IsAssignableTo(typeof(IList)))
            return false;
        // A sealed class without content members, such as a curve, is immutable from outside. A struct of simple fields is copied as a
        // value.
        var members = ContentMember.Of(type);
        return type.IsValueType ? members.All(m => m.Type != type && _isShared[m.Type]) : type.IsSealed && members.Length == 0;
    }
}
