using Kr.Mission;

namespace Kr.UI;

/// <summary>Finds the picture of a mission: its own, or one of the kind of work.</summary>
internal static class MissionPictures
{
    private const string Folder = KrMissionManager.SPRITE_BASE_PATH;

    public static Sprite? Find(KrMissionMetaData mission) =>
        mission.SpritePath.Length > 0 && Pictures.Find(mission.SpritePath) is { } own ? own
            : Pictures.Find(Folder + mission.missionID) ?? Pictures.Find(Folder + mission.buildingType)
                ?? Pictures.Find(KrMissionManager.SPRITE_BASE_PATH_TUTORIAL_MACHINES + mission.tutorialMachine);
}
