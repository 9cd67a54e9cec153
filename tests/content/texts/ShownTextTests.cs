/*
 * Loads each language in turn and reads the texts of screens, things and missions, noting those
 * that are empty or hold an error mark. The constructor moves the persistent folder to a temporary
 * one, starts the text manager and builds the missions once; Dispose undoes this. ReadAll,
 * ReadNames and the mission reader fetch texts in the language loaded last and pass them to the
 * short Read, which fills one list. The test fails only at the end, so a single run names all
 * gaps.
 */
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Machines;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Content.Tests;

/// <summary>Whatever a player can open says something in each language: no error text, and no empty line.</summary>
public sealed class ShownTextTests : IDisposable
{
    /// <summary>Stand in for missing texts.</summary>
    private static readonly string[] errors = ["[LOCA", "LocaKey"];

    /// <summary>
    /// Field initialisers run before the constructor's body, so this still holds the real folder
    /// when the body replaces it.
    /// </summary>
    private readonly string folderBefore = Folders.Persistent;
    private readonly List<string> missing = [];
    private readonly List<(string Name, KrMission Mission)> missions = [];

    public ShownTextTests()
    {
        GameLoop.Reset();
        Folders.Persistent = Directory.CreateTempSubdirectory().FullName;
        KrTextManager.Init(force: true);
        foreach (MissionPlan plan in AllMissions.Plans.Where(static plan => plan.Record.missionType != KrMissionType.Test))
            missions.Add((plan.Id, plan.Build().Get<KrMission>()!));
    }

    public void Dispose()
    {
        // The order matters. Preferences are saved while the temporary folder exists, and that
        // folder is deleted while Folders.Persistent still names it. Putting the old path back
        // first would delete the real folder.
        KrTextManager.LoadLanguageFromFile(new KrLanguage("en"), displayMessage: false);
        Preferences.Save(); // not later, in the background
        Directory.Delete(Folders.Persistent, recursive: true);
        Folders.Persistent = folderBefore;
        GameLoop.Reset();
    }

    [Fact]
    public void Every_screen_lesson_and_task_has_its_texts_in_each_language()
    {
        // Keeps the loop below from passing with languages left out.
        Assert.Equal(12, KrTextManager.availableLanguages.Count);
        foreach (System.Globalization.CultureInfo language in KrTextManager.availableLanguages)
        {
            KrTextManager.LoadLanguageFromFile(language, displayMessage: true);
            ReadAll(language.Name);
            ReadNames(language.Name);
            foreach (var (name, mission) in missions) Read($"{language.Name} {name}", mission);
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    [Fact]
    public void Each_control_that_a_text_names_exists() => Assert.Empty(
        from text in Enum.GetValues<KrText>()
        from control in text.Controls
        where !ControlIcons.Names.Contains(control)
        select $"{text} names the control {control}, which doesn't exist");

    private void Read(string where, string text)
    {
        // The check for null has to come first, because text.Contains can't be bound to a null
        // string.
        if (string.IsNullOrWhiteSpace(text) || Array.Exists(errors, text.Contains)) missing.Add($"{where}: '{text}'");
    }

    /// <summary>Screens name theirs one by one.</summary>
    private void ReadAll(string language)
    {
        foreach (KrText id in Enum.GetValues<KrText>())
            if (id != KrText.Undefined) Read($"{language} {id}", id.Translate());
    }

    /// <summary>Things have texts that are named like them.</summary>
    private void ReadNames(string language)
    {
        // These keys are put together from ids and enum names, so a new machine, place or material
        // is checked without a change here. A machine gives three: its id, the id with _Info, and
        // its class. Machines may share a class, which is why duplicates are dropped before
        // reading.
        IEnumerable<string> names =
        [
            .. AllMachines.Definitions.SelectMany(static machine => (string[])[$"{machine.Id}", $"{machine.Id}_Info", $"{machine.Class}"]),
            .. CargoCatalogue.Create().Select(static piece => piece.id),
            .. AllPlaces.Definitions.Select(static place => place.Id),
            .. from material in Enum.GetValues<GroundType>() where material != GroundType.NONE select $"{material}",
            .. from stage in Enum.GetValues<KrEVOStage>() where stage != KrEVOStage.None select $"{stage}",
            .. from item in Enum.GetValues<TransactionItem>() select $"FinanceTransaction_{item}",
            $"{KrMachineState.Drive}", $"{KrMachineState.Function1}", $"{KrMachineState.Function2}",
            .. Enum.GetNames<KrMachineCategoryRank>(),
        ];
        foreach (string name in names.Distinct()) Read($"{language} {name}", KrTextManager.GetTranslation(name));
        foreach (Place place in AllPlaces.Definitions)
            foreach (KrEVOStage stage in Enum.GetValues<KrEVOStage>())
                Read($"{language} {place.Type} {stage}", KrUIHelper.GetLocationName(place.Type, stage));
    }

    /// <summary>As lists and pages show it, for each machine with which a lesson can be taken.</summary>
    private void Read(string where, KrMission mission)
    {
        // The mission's id is itself the key of its title.
        Read(where, KrTextManager.GetTranslation(mission.metaData.missionID));
        // A mission without tutorial machines still gets one round, with the default machine id,
        // or its tasks would go unread.
        foreach (KrMachine.MachineID machine in mission.metaData.tutorialMachines.DefaultIfEmpty())
        {
            // Set on the mission and on its metadata before any description is read, since both
            // kinds of task are asked below: those of the metadata, marked "before", and the live
            // conditions.
            mission.selectedMachine = mission.metaData.selectedMachine = machine;
            foreach (KrSubmission part in mission.submissions)
            {
                Read($"{where} {part.UID}", part.metaData.Header);
                foreach (KrMissionConditionMetaData task in part.metaData.AllVisibleImportantConditions)
                    Read($"{where} {machine} {task.uid} before", task.GetDescription());
                foreach (KrMissionCondition task in part.AllVisibleImportantConditions)
                {
                    Read($"{where} {machine} {task.UID}", task.GetDescription());
                    Read($"{where} {machine} {task.UID} header", task.DescriptionHeader);
                }
            }
        }
    }
}
