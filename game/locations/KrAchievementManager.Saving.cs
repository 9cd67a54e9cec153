/*
 * Writes one record per indexed achievement into the profile file and applies the records again on
 * restoring, so the index must be built before either.
 */
using Kr.FileSystem;
using Kr.Persistence;

namespace Kr;

public sealed partial class KrAchievementManager : IKrSavedSection
{
    void IKrSavedSection.OnSave(KrProfileFile file) => file.AchievementData.Add(GetPersistenceData());

    void IKrSavedSection.OnRestore(KrProfileFile file) =>
        RestoreAchievements(file.AchievementData.ReadFirst<List<KrAchievementPersistence>>() ?? []);

    public List<KrAchievementPersistence> GetPersistenceData() =>
        [.. achievements.Values.Select(static achievement => achievement.GetPersistenceObject())];

    public void RestoreAchievements(List<KrAchievementPersistence> records)
    {
        // A record whose achievement no longer exists is skipped; an achievement without a record
        // keeps its state.
        foreach (KrAchievementPersistence record in records) Find(record.id)?.Restore(record);
        KrGameServices.SyncAchievements();
    }
}
