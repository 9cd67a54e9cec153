using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

/// <summary>What the sheet shows with which a mission ends.</summary>
public sealed class ResultSheetTests : UiFixture
{
    private readonly string folderBefore = Folders.Persistent;

    public ResultSheetTests()
    {
        Folders.Persistent = Directory.CreateTempSubdirectory("results").FullName;
        new SceneObject("Levels").Add<KrBalancingManager>();
        Frames(5);
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
    }

    public override void Dispose()
    {
        base.Dispose();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        PlayersFolder.Delete(Folders.Persistent);
        Folders.Persistent = folderBefore;
    }

    [Fact]
    public void It_shows_the_picture_of_its_own_mission()
    {
        Resources.Register(KrMissionManager.SPRITE_BASE_PATH + "Orchard", static () => Sprite.Drawn("Orchard", 1, 1, static _ => { }));
        KrMission mission = new SceneObject("Orchard").Add<KrMission>(static made => made.metaData = new() { missionID = "Orchard" });
        KrUIWindowController.ShowMissionEndingWindow(mission, callback: null);
        Pass(0.5f);
        KrUIMissionEndingWindow sheet = KrUIWindowController.Instance.missionEndingWindow;
        Sprite own = Resources.Load<Sprite>(KrMissionManager.SPRITE_BASE_PATH + "Orchard")!;
        Assert.Contains(sheet.Object.GetAllInChildren<Image>(), image => image.Sprite == own);
    }
}
