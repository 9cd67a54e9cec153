using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>
/// A manager that keeps something in the saved game: its ground, its machines, its locations. All managers with this interface are asked
/// in the order of their set-up. A new section needs nothing but a manager that implements it, best in a file of its own.
/// </summary>
public interface IKrSavedSection
{
    /// <summary>
    /// Adds the manager's records to their lists, or writes files of its own through <see cref="KrProfileManager.ActiveFiles"/>. What it
    /// sets in the player's data, such as the time of day, is saved too. When it throws, the save ends and the saved game before it stays.
    /// </summary>
    void OnSave(KrProfileFile file);

    /// <summary>
    /// Takes the records back; see <see cref="KrSavedRecords"/>. Called while a game is loaded, when the world stands but nothing is in it
    /// yet, and not for a new company. What needs more, as cargo needs the machines that carry it, is placed in a later step of
    /// <see cref="IKrLoadingPart"/>.
    /// </summary>
    void OnRestore(KrProfileFile file) { }
}
