/*
 * Holds one achievement's id, level and value, and turns them into a fixed sequence of binary
 * fields and back.
 */
using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr;

/// <summary>How far the player has come with one achievement, as the saved game keeps it.</summary>
public sealed class KrAchievementPersistence : ISerializableData
{
    public KrAchievements id;
    public int currentLevel = 1;
    public float currentValue = 1;

    public static KrAchievementPersistence CreateInstance() => new();

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        // Read must take the fields in this same order. The id is saved as its number, so
        // renumbering KrAchievements would assign old records to other achievements.
        WriteInt32(writer, (int)id);
        WriteInt32(writer, currentLevel);
        WriteSingle(writer, currentValue);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        id = (KrAchievements)ReadInt32(reader);
        currentLevel = ReadInt32(reader);
        currentValue = ReadSingle(reader);
        return this;
    }
}
