using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The whole record of a piece that a machine holds, at the end of the record of the part that holds it.</summary>
internal static class KrCarriedCargo
{
    /// <summary>Saves of this version and older ones know only what stands before it.</summary>
    private const float LastVersionWithout = 2.8f;

    public static void Write(BinaryWriter writer, KrCargoPersistence? cargo)
    {
        WriteBoolean(writer, cargo is not null);
        cargo?.Write(writer, typeof(KrCargoPersistence), cargo);
    }

    public static KrCargoPersistence? Read(BinaryReader reader, KrFile? file)
    {
        if (KrProfile.VersionOf(file) <= LastVersionWithout || !ReadBoolean(reader)) return null;
        return (KrCargoPersistence)new KrCargoPersistence().Read(reader, typeof(KrCargoPersistence), file);
    }
}
