using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>
/// A manager that keeps something in the saved game: cargo, missions, locations and so on. Every manager with this interface is asked at
/// each save, in the order of their set-up. One that fails ends the save, and the saved game before it stays.
/// </summary>
public interface IKrSavedSection
{
    /// <summary>
    /// Adds its records to their lists, or writes files of its own through <see cref="KrProfileManager.ActiveFiles"/>. What it sets in the
    /// player's data, such as the time of day, is saved too.
    /// </summary>
    void OnSave(KrProfileFile file);
}
