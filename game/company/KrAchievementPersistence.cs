using Kr.FileSystem;
using Kr.Persistence;

namespace Kr;

/// <summary>How far the player has come with one achievement, as the saved game keeps it.</summary>
public sealed class KrAchievementPersistence : KrFieldRecord
{
    public KrAchievements id;
    public int currentLevel = 1;
    public float currentValue = 1;

    public static KrAchievementPersistence CreateInstance() => new();

    protected internal override void Fields(KrRecordFields fields)
    {
        fields.Of(ref id);
        fields.Of(ref currentLevel);
        fields.Of(ref currentValue);
    }
}
