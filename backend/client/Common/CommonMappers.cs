/*
 * Converts properties and offsets between protocol messages and game objects in both directions.
 * Both mappers hold no state and are shared through Instance. PropertyMapper chooses the value
 * field by the message's type when reading, and by the runtime type of the value when writing.
 */
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Common;

public sealed class PropertyMapper : MessageMapper<Property, ZenkProperty>
{
    public static readonly PropertyMapper Instance = new();

    /// <summary>
    /// Each branch calls the constructor overload for its field, which sets the matching ValueType.
    /// Any other type throws.
    /// </summary>
    public override ZenkProperty ToOriginal(Property proto) =>
        proto.Type switch
        {
            PropertyType.Int => new ZenkProperty(proto.Name, proto.IntValue),
            PropertyType.Float => new ZenkProperty(proto.Name, proto.FloatValue),
            PropertyType.String => new ZenkProperty(proto.Name, proto.StringValue),
            PropertyType.Boolean => new ZenkProperty(proto.Name, proto.BooleanValue),
            PropertyType.Long => new ZenkProperty(proto.Name, proto.LongValue),
            _ => throw new InvalidOperationException("Unknown property type"),
        };

    /// <summary>The type depends on the value. Null writes only the name.</summary>
    public override Property ToProto(ZenkProperty original)
    {
        var property = new Property { Name = original.Name };
        // Boxed values match only their exact type, so 5 is written as Int and 5L as Long. A null
        // string matches no case.
        switch (original.Value)
        {
            case bool value:
                (property.Type, property.BooleanValue) = (PropertyType.Boolean, value);
                break;
            case float value:
                (property.Type, property.FloatValue) = (PropertyType.Float, value);
                break;
            case int value:
                (property.Type, property.IntValue) = (PropertyType.Int, value);
                break;
            case long value:
                (property.Type, property.LongValue) = (PropertyType.Long, value);
                break;
            case string value:
                (property.Type, property.StringValue) = (PropertyType.String, value);
                break;
        }
        return property;
    }
}

public sealed class OffsetMapper : MessageMapper<Offset, ZenkOffset>
{
    public static readonly OffsetMapper Instance = new();

    /// <summary>
    /// The underscore belongs to the message's property, as a C# class cannot have a member with
    /// its own name.
    /// </summary>
    public override ZenkOffset ToOriginal(Offset proto) => new(proto.Offset_, proto.Length);

    public override Offset ToProto(ZenkOffset original) => new() { Offset_ = original.Offset, Length = original.Length };
}
