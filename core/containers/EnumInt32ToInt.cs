using System.Runtime.CompilerServices;

namespace Kr;

/// <summary>Reads an enumeration value's integer without making an object of it.</summary>
public static class EnumInt32ToInt
{
    /// <summary>For enumerations of one unsigned byte or of 32 bits.</summary>
    public static int Convert<TEnum>(TEnum value) where TEnum : struct, Enum =>
        Unsafe.SizeOf<TEnum>() == 1 ? Unsafe.BitCast<TEnum, byte>(value) : Unsafe.BitCast<TEnum, int>(value);
}
