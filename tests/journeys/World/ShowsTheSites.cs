/*
 * Pictures one construction site from a fixed eye in three states: as loaded, under construction
 * and final. Begin adds the managers to the scene that the base class sets up, and Play then leads
 * the site through its states in order. The local Show loads the surroundings, lets steps pass and
 * takes the picture.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

/// <summary>Construction sites before any work, during a mission and afterwards, from the street.</summary>
public sealed class ShowsTheSites : WorldViews
{
    public override IEnumerable<string> Cases =>
        ["EVO1_Start_001", "EVO1_Start_002", "EVO1_Residential_001", "EVO1_Industrial_001", "EVO2_Gatekeeper", "EVO3_HighRise_001"];

    protected override int Reach => 3;

    protected override void Begin()
    {
        base.Begin();
        MainScene.Build(typeof(KrPositionManager), typeof(KrLocationManager), typeof(KrConstructionSiteManager),
            typeof(KrCargoManager), typeof(KrMachineManager));
    }

    protected override void Play()
    {
        LoadWorld();
        KrConstructionSite site = KrConstructionSiteManager.GetSite(Case, includeLockedSites: true)!;
        Parcel parcel = Layout.Shared[Case];
        // Deeper parcels are seen from further back and higher up. Width 40 and depth 50 put the
        // eye at -22 across, -19 before the front and 10 above the level.
        Vector3 eye = parcel.At(-parcel.Width * 0.55f, -9 - parcel.Depth * 0.2f).At(parcel.Level + 5 + parcel.Depth * 0.1f);
        Camera.Main!.Transform.Position = eye;
        Camera.Main.Transform.LookAt(parcel.At(0, parcel.Depth * 0.45f).At(parcel.Level + 1));
        Show("1-before");
        site.SetState(KrConstructionSiteState.Construction, overrideUnlockedCheck: false, isRestore: false);
        Until(() => site.terrainsLoaded, "the ground can be dug");
        Show("2-during");
        // Set before the change to Final, so that whatever runs during the change already finds
        // the mission.
        site.finishedMissionId = AllMissions.OnSite(Case);
        site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
        Show("3-after");

        void Show(string name)
        {
            LoadRound(eye);
            for (int i = 0; i < 60; i++, Thread.Sleep(4)) Step();   // the grass grows
            Picture(name);
        }
    }
}
