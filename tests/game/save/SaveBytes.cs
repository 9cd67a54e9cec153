/*
 * Builds the bytes that tests expect of a record, by writing values one after another with no
 * padding and no type marks. The C# type of each argument decides its form, so 1, 1f and 5u must
 * be chosen with care by the caller.
 */
using System.Numerics;
using System.Text;
using Kr;
using Kr.Engine;

namespace Game.Tests;

/// <summary>Writes the fields of a record as the tables of the format have them, without any code of the game.</summary>
internal static class SaveBytes
{
    public static byte[] Of(params object[] fields)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (object field in fields) Write(writer, field);
        return stream.ToArray();
    }

    private static void Write(BinaryWriter writer, object field)
    {
        switch (field)
        {
            case int value: writer.Write(value); break;
            case uint value: writer.Write(value); break;
            case long value: writer.Write(value); break;
            case ulong value: writer.Write(value); break;
            case float value: writer.Write(value); break;
            case bool value: writer.Write(value); break;
            // Takes four bytes, whatever type lies under the enum.
            case Enum value: writer.Write(Convert.ToInt32(value)); break;
            case byte[] value: writer.Write(value); break;
            case string value:
                // Counts bytes and not characters: "é" has the length 2.
                writer.Write(Encoding.UTF8.GetByteCount(value));
                writer.Write(Encoding.UTF8.GetBytes(value));
                break;
            // The inner call returns a byte array, which is then written as it is, without a
            // length: 12 bytes here.
            case Vector3 value: Write(writer, Of(value.X, value.Y, value.Z)); break;
            case Quaternion value: Write(writer, Of(value.X, value.Y, value.Z, value.W)); break;
            case Int3 value: Write(writer, Of(value.x, value.y, value.z)); break;
            case Color32 value: writer.Write([value.R, value.G, value.B, value.A]); break;
            default: throw new ArgumentException(field.GetType().Name);
        }
    }
}
