using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Common;

/// <summary>Converts a message to an object of the game. Most mappers only support this direction.</summary>
public abstract class MessageMapper<TProto, TOriginal>
{
    public abstract TOriginal ToOriginal(TProto proto);

    public virtual TProto ToProto(TOriginal original) => throw new NotSupportedException($"{GetType().Name} only reads");

    public List<TOriginal> ToOriginalList(IEnumerable<TProto> beans)
    {
        ArgumentNullException.ThrowIfNull(beans);
        return [.. beans.Select(ToOriginal)];
    }

    /// <summary>For messages of other players: skips those that this client cannot read, so that the rest remains usable.</summary>
    public List<TOriginal> ToReadableList(IEnumerable<TProto> beans)
    {
        ArgumentNullException.ThrowIfNull(beans);
        var readable = new List<TOriginal>();
        foreach (var bean in beans)
            try
            {
                readable.Add(ToOriginal(bean));
            }
            catch (Exception e)
            {
                Logger.Error(e);
            }
        return readable;
    }

    public TOriginal[] ToOriginalArray(IEnumerable<TProto> beans)
    {
        ArgumentNullException.ThrowIfNull(beans);
        return [.. beans.Select(ToOriginal)];
    }

    public TProto[] ToProtoArray(IEnumerable<TOriginal> beans)
    {
        ArgumentNullException.ThrowIfNull(beans);
        return [.. beans.Select(ToProto)];
    }
}
