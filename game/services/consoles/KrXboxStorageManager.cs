using System.Collections;
using Kr.Persistence;

namespace Kr.Xbox;

/// <summary>Names the containers in which a console keeps companies. Reading and writing them is left to the console's port.</summary>
[Unused]
public sealed class KrXboxStorageManager
{
    private const string profileContainerName = "SaveGame_DV2";

    public bool IsInitialized { get; private set; }

    public bool CurrentlyUploadingProfile { get; private set; }

    /// <summary>-1 without a user.</summary>
    public int CurrentStorageUserID { get; private set; } = -1;

    public string[] AllProfileContainer => field ??=
    [
        GetProfileSlotContainerName(KrProfileSlot.Slot01), GetProfileSlotContainerName(KrProfileSlot.Slot02),
        GetProfileSlotContainerName(KrProfileSlot.Slot03),
    ];

    public static string GetProfileSlotContainerName(KrProfileSlot slot) => $"{profileContainerName}_{slot}";

    /// <summary>Undefined for any other name.</summary>
    public KrProfileSlot GetSlotFromProfileSlotContainerName(string name) => (KrProfileSlot)(Array.IndexOf(AllProfileContainer, name) + 1);

    public IEnumerator Init()
    {
        yield return ServiceRoutines.Start(InitStorage());
    }

    public IEnumerator InitStorage()
    {
        IsInitialized = true;
        yield return null;
    }

    public void ClearStorageParameters()
    {
        CurrentStorageUserID = -1;
        IsInitialized = false;
    }

    public void WritePlayerPrefs(IReadOnlyDictionary<string, string> data) { }

    public void UploadCurrentProfile() { }

    public void DeleteProfileFromStorage(KrProfileSlot slot) { }

    public void WriteToStorage(KrProfileSlot slot) { }

    /// <summary>The callback runs on the console only.</summary>
    public void ReadProfilesFromStorage(Action? doneCallback) { }
}
