/*
 * Draws random contracts for one stage until the wanted number is reached, the tries run out or
 * there is nothing to draw from. Each try picks one mission and puts it through filters, several
 * of which lapse as the tries go on, so that better choices come first and a small pool can still
 * fill the offers. A mission that passes gets its site from ChooseSite before it joins the result
 * list, because the site search compares it with the offers already there. The counts of road
 * works are passed by reference, so their limits hold across calls that share them.
 */
namespace Kr.Mission;

public static partial class KrMissionGenerator
{
    /// <summary>
    /// So many tries has a stage. In the first of them only the better missions are taken: those for which few machines are missing, new
    /// ones, and the kind of road works that is this stage's turn.
    /// </summary>
    private const int Tries = 350, TriesWithMachines = 50, TriesForNew = 100, TriesForRefurbishment = 100,
        TriesForRoadOrLand = 150;

    /// <summary>
    /// The bound is exclusive: a mission that lacks 3 machine functions passes, one that lacks 4
    /// has to wait until try 50. Wishes and goals use the same bound.
    /// </summary>
    private const int TooManyMissing = 4;

    /// <summary>Draws the contracts of a stage and a site for each.</summary>
    public static void GenerateMissionsForEvoStage(
        List<KrMissionMetaData> resultMetaDatas, List<KrMissionMetaData> sourceMetaData, GeneratorSettings settings, KrEVOStage evoStage,
        List<string> finishedMissions, ref int roadRefurbishmentCount, ref int roadLandDevCount, bool addRoadRefurbishment,
        bool addRoadLand)
    {
        // The target builds on what the list already holds: with 3 offers there and 2 wanted,
        // drawing stops at 5.
        int wanted = WantedFor(evoStage, settings), target = resultMetaDatas.Count + wanted;
        if (wanted == 0) return;
        bool lacksRefurbishment = addRoadRefurbishment, lacksRoadOrLand = addRoadLand;
        int tries = 0;
        for (; tries < Tries && resultMetaDatas.Count < target && sourceMetaData.Count > 0; tries++)
        {
            KrMissionMetaData mission = sourceMetaData[Random.Shared.Next(sourceMetaData.Count)];
            bool isRefurbishment = mission.buildingType == KrBuildingType.RoadRefurbishment;
            bool isRoadOrLand = mission.buildingType is KrBuildingType.RoadWorks or KrBuildingType.LandDevelopment;
            // The pool isn't reduced, so the same mission can be picked again, which costs a try.
            // Duplicates are refused in every try, finished missions only in tries 0 to 99, as &&
            // binds more tightly than ||.
            if (resultMetaDatas.Contains(mission) || tries < TriesForNew && finishedMissions.Contains(mission.missionID)) continue;
            if (tries < TriesWithMachines && mission.MissionRequirements.missingMachineFunctions.Count >= TooManyMissing) continue;
            if (isRefurbishment && roadRefurbishmentCount >= settings.maxRoadRefurbishmentCount) continue;
            if (isRoadOrLand && roadLandDevCount >= settings.maxRoadLandDevCount) continue;
            // A wanted kind is held out for only until one is taken or its tries are over; after
            // that the other kinds may fill the stage.
            if (lacksRefurbishment && tries < TriesForRefurbishment && !isRefurbishment) continue;
            if (lacksRoadOrLand && tries < TriesForRoadOrLand && !isRoadOrLand) continue;
            if (isRefurbishment)
            {
                roadRefurbishmentCount++;
                lacksRefurbishment = false;
            }
            if (isRoadOrLand)
            {
                roadLandDevCount++;
                lacksRoadOrLand = false;
            }
            ChooseSite(mission, evoStage, resultMetaDatas);
            resultMetaDatas.Add(mission);
        }
        if (Manager.debugMissionGenerator)
            Log.Info(evoStage + Found(addRoadRefurbishment, lacksRefurbishment,
                "Road Refurbisment") + Found(addRoadLand, lacksRoadOrLand, "RoadWorks / Land"));
        if (tries == Tries) LogShortage("Could not find metaDatas for settings.", settings, resultMetaDatas, wanted);
    }

    private static string Found(bool wasWanted, bool isLacking, string what) =>
        !wasWanted ? "" : $" | {(isLacking ? "NOT Found" : "Found")} {what}";

    /// <summary>
    /// A result of 0 makes the caller return before it draws.
    /// </summary>
    private static int WantedFor(KrEVOStage stage, GeneratorSettings settings)
    {
        switch (stage)
        {
            case KrEVOStage.EVO1: return settings.missionCountEVOI;
            case KrEVOStage.EVO2: return settings.missionCountEVOII;
            case KrEVOStage.EVO3: return settings.missionCountEVOIII;
            default:
                Log.Error($"[MissionGenerator]: Can't generate mission for evo stage {stage}");
                return 0;
        }
    }

    /// <summary>No two offers are for the same site, as long as there are others.</summary>
    private static void ChooseSite(KrMissionMetaData mission, KrEVOStage stage, List<KrMissionMetaData> offers)
    {
        // A mission that neither names a site nor needs terrain keeps the constructionSiteID that
        // it has.
        if (!mission.useDefinedSite && !mission.needsTerrains) return;
        KrConstructionSite? site = mission.useDefinedSite
            ? KrConstructionSiteManager.GetSite(mission.definedSite, includeLockedSites: false)
            : DrawSite(mission, stage, offers);
        if (site) mission.constructionSiteID = site.siteID;
        else Log.Warning("[MissionGenerator]: Could not find construction site for mission: " + mission.missionID);
    }

    private static KrConstructionSite? DrawSite(KrMissionMetaData mission, KrEVOStage stage, List<KrMissionMetaData> offers)
    {
        KrConstructionSite? site = null;
        // A draw is repeated only while its site belongs to another offer. After 50 such draws the
        // last site is returned although it is shared; a draw that finds none ends the search at
        // once with null.
        for (int tries = 0; tries < TriesWithMachines; tries++)
        {
            site = KrConstructionSiteManager.GetRandomSite(mission.buildingType, new Int2(mission.xLength, mission.zLength), [stage],
                needsTerrains: true);
            if (!site || !offers.Exists(offer => offer.constructionSiteID == site.siteID)) break;
        }
        return site;
    }
}
