using Kr.FileSystem;
using Kr.Persistence;

namespace Kr;

/// <summary>How far the player has come with one achievement, as the saved game keeps it.</summary>
public sealed class KrAchievementPersistence : ISerializableData
{
    public KrAchievements id;
    public int currentLevel = 1;
    public float currentValue = 1;

    public static KrAchievementPersistence CreateInstance() => new();

    public void Write(BinaryWriter writer, Type declaredType, object instance) => Fields(new(writer));

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        Fields(new(reader, KrProfile.VersionOf(file)));
        return this;
    }

    private void Fields(KrRecordFields fields)
    {
        fields.Of(ref id);
        fields.Of(ref currentLevel);
        fields.Of(ref currentValue);
    }
}
