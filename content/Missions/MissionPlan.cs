using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Sound;

namespace Kr.Content.Missions;

/// <summary>
/// What a mission consists of. Each mission is a class derived from this, found by itself, with a table of its texts beside it. Its
/// objects, its file and the pay for each step follow from it.
/// </summary>
internal abstract class MissionPlan
{
    /// <summary>The share of the fee that also counts as experience.</summary>
    private const float EXPERIENCE = 0.02f, EXPERIENCE_OF_LAST_STAGE = 0.01f;

    /// <summary>Minutes of the whole mission for each minute of its steps: the player also fetches machines and looks round.</summary>
    private const float TIME_AROUND_WORK = 1.5f;

    /// <summary>The first number that actions and conditions get by themselves. Those with texts have smaller ones, which stay.</summary>
    private const int FIRST_NUMBER = 100;

    /// <summary>Names the mission, its file, and its texts.</summary>
    public abstract string Id { get; }

    /// <summary>Whatever the catalogue has to know and doesn't follow from the rest.</summary>
    public abstract KrMissionMetaData Record { get; }

    /// <summary>The parts of the mission, and the steps of each.</summary>
    public abstract Step[][] Parts { get; }

    /// <summary>
    /// How the ground lies when the mission begins, if it isn't level: heaps to be taken away, holes to be filled. Where areas overlap, the
    /// last one counts.
    /// </summary>
    public virtual Patch[] Ground => [];

    /// <summary>The only site on which it is played.</summary>
    public virtual string? Site => null;

    /// <summary>Money for the player's work, without materials.</summary>
    public virtual int Fee => 0;

    public virtual int Experience => (int)(Fee * (Record.evoStages.Contains(KrEVOStage.EVO3) ? EXPERIENCE_OF_LAST_STAGE : EXPERIENCE));

    /// <summary>Where the player can set up a tower crane. Without it there is no place for one.</summary>
    public virtual CranePad? Crane => null;

    /// <summary>
    /// What stands on the site for good once the mission is finished, round the site's middle and with the street towards +z of the kit.
    /// Without it there is what is usual for the size of the site.
    /// </summary>
    public virtual Action<Form>? Result => null;

    /// <summary>Where it stands. A mission without a site of its own can name another's.</summary>
    public virtual string? ResultSite => Site;

    /// <summary>
    /// What stands on the site once a part of the mission, counted from 0, is done, until the whole of it is. Drawn as
    /// <see cref="Result"/>.
    /// </summary>
    public virtual (int Part, Action<Form> Build)[] Stages => [];

    /// <summary>The parts, counted from 0, that are worked at to other music than the usual.</summary>
    public virtual (int Part, ConstructionMusicType Type)[] Music => [];

    /// <summary>
    /// What stands on the site only while the mission is played, such as a wall to lift something over. <see cref="Acts.Put"/> brings it.
    /// Drawn as a model of the kit, with the ground at 0.
    /// </summary>
    public virtual (string Name, Action<Form> Build)[] Props => [];

    /// <summary>
    /// Where the list of places puts a machine down on the site: its rear end, to the right and away from the street, and its turn; 0 looks
    /// away from the street. Without one there are the lay-bys near the site.
    /// </summary>
    /// <param name="part">Counted from 0.</param>
    protected virtual (Vector2 Rear, float Turn)[] StandsIn(int part) => [];

    /// <summary>What the player sees at the end: what he has built, large, and those who enjoy it. Without one it fits the site.</summary>
    protected virtual Act Film
    {
        get
        {
            KrMissionMetaData site = CompleteRecord();
            return Acts.FlyRound(new(new(site.xLength * -0.25f, 2.5f, site.zLength * -0.6f), new(0, 1.5f, 0)));
        }
    }

    /// <summary>All that the mission shows, by where the game finds it.</summary>
    private readonly Dictionary<string, MissionModel> models = [];

    /// <summary>The prop that looks like <see cref="Result"/>, for the end of the mission.</summary>
    protected const string FINISHED = "Finished";

    /// <summary>
    /// The crew finishes the site while the view is black. Then <see cref="Film"/> shows what the mission leaves behind.
    /// </summary>
    /// <param name="acts">What else happens meanwhile, such as taking away what has been built in.</param>
    protected Step[] Finish(params Act[] acts) => [Complete(acts), Steps.Happens(Film)];

    /// <summary>
    /// The crew finishes the site and takes its fence away, and no more: no work on the ground can follow. The machines stay on the
    /// lay-bys: in their old places they would stand in the middle of it.
    /// </summary>
    protected Step Complete(params Act[] acts) =>
        Steps.Meanwhile([Acts.SendAway(), Acts.TidyUp(), Acts.ClearStages(),
            .. Result is null ? [] : (Act[])[Acts.Show(Id, FINISHED)], .. acts]);

    /// <summary>Where the game finds a prop.</summary>
    public static string PathOfProp(string mission, string prop) => $"MissionProps/{mission}/{prop}";

    /// <summary>Makes the props known to the game, which builds them when they are first wanted.</summary>
    public virtual void RegisterProps()
    {
        foreach (var (name, build) in Props) Register(PathOfProp(Id, name), name, build);
        if (Result is { } result) Register(PathOfProp(Id, FINISHED), FINISHED, result);
    }

    /// <summary>Makes the stages known to the game, which asks for them when the player has reached them.</summary>
    public void RegisterStages()
    {
        foreach (var (part, build) in Stages)
        {
            string name = $"{Id}/Submission{part}";
            Register("SubmissionFinalStates/" + name, name, build, SiteLooks.TOWARDS_STREET);
        }
    }

    private void Register(string path, string name, Action<Form> build, float turn = 0)
    {
        var model = new MissionModel(name, build);
        models[path] = model;
        Resources.Register(path, () =>
        {
            var root = new SceneObject(name);
            Structure look = model.Look.Value;
            SceneObject thing = look.Put(root, Vector3.Zero, turn);
            thing.Get<MeshRenderer>()!.CarriesThings = true; // forms, or the next piece
            SiteLife.Join(thing, look.People, look.Moving);
            if (name == FINISHED) thing.Add<ShownFloors>();
            return root;
        });
    }

    /// <summary>Begins the mission. What it will show is modelled meanwhile, so that no step has to wait for it.</summary>
    public SceneObject Open()
    {
        Lazy<Structure>[] looks = [.. models.Values.Select(static model => model.Look)];
        Task.Run(() => Array.ForEach(looks, static look => _ = look.Value));
        SceneObject mission = Build();
        mission.Add<ModelsInUse>(use => use.Looks = looks);
        return mission;
    }

    private KrMissionBulk[][]? bulk;

    /// <summary>The loose material that the player has to buy for each part.</summary>
    public KrMissionBulk[][] Bulk => bulk ??= Array.ConvertAll(Parts,
        static part => Step.Chain(part).First.SelectMany(static node => node.AllBulk).ToArray());

    /// <summary>The mission's objects with their records.</summary>
    public SceneObject Build()
    {
        var root = new SceneObject(Id);
        Step[] parts = Array.ConvertAll(Parts, Step.Chain);
        if (Ground.Length > 0) parts[0] = Step.Chain(Steps.Happens(Acts.Shape(Ground)), parts[0]);
        float minutes = parts.Sum(static part => part.First.Sum(static node => node.AllMinutes));
        var wages = new Wages(Fee, Experience, minutes, Record.missionType == KrMissionType.Contract);
        root.Add<KrMission>(mission =>
        {
            mission.metaData = CompleteRecord();
            if (mission.metaData.timePrediction == 0) // nobody has measured it
                mission.metaData.timePrediction = (int)MathF.Round(minutes * TIME_AROUND_WORK);
            mission.hasCraneArea = Crane is not null;
            if (Crane is { } pad) mission.craneArea = pad.Make();
            foreach (Step part in parts) mission.submissions.Add(BuildPart(root, part, wages, mission.metaData));
            foreach (var (part, type) in Music) mission.submissions[part].musicType = type;
            for (int i = 0; i < parts.Length; i++)
                mission.submissions[i].jumpPoints = Array.ConvertAll(StandsIn(i),
                    static stand => new KrPoint(new(stand.Rear.X, 0.05f, stand.Rear.Y), Turn.Euler(0, stand.Turn, 0)));
            mission.UpdateMetaData();
            foreach (KrSubmission part in mission.submissions) NameTasks(part);
            foreach (Node node in parts.SelectMany(static part => part.First)) node.Link();
        });
        return root;
    }

    private static KrSubmission BuildPart(SceneObject root, Step steps, Wages wages, KrMissionMetaData site)
    {
        var place = new SceneObject("Submission", root);
        return place.Add<KrSubmission>(submission =>
            submission.conditions.AddRange(steps.First.ConvertAll(node => node.Build(place, wages, site))));
    }

    /// <summary>
    /// Whoever asks what is to be done reads the part's name, as on the mission's page. Holes are told apart by names of their own.
    /// </summary>
    private static void NameTasks(KrSubmission part)
    {
        KrText name = KrTextManager.GetLocaKey(part.TranslationID + "_h");
        var tasks = new List<KrMissionCondition>();
        part.GetAllChildConditions(tasks);
        foreach (KrMissionCondition task in tasks)
        {
            if (name == KrText.Undefined || task.metaData.useCustomHeader || task is KrConditionDrilling) continue;
            task.metaData.useCustomHeader = true;
            task.metaData.customHeaderID = name;
        }
    }

    private KrMissionMetaData CompleteRecord()
    {
        KrMissionMetaData record = Record;
        record.missionID = Id;
        record.conditionIncrement = FIRST_NUMBER;
        record.actionIncrement = FIRST_NUMBER;
        if (Site is null) return record;
        record.useDefinedSite = true;
        record.definedSite = Site;
        if (Array.Find(Plan.Sites, site => site.Id == Site) is not { } site) return record; // MissionCheck reports it
        bool isTurned = site.Front is Side.West or Side.East;
        record.xLength = (int)(isTurned ? site.Area.Size.Y : site.Area.Size.X);
        record.zLength = (int)(isTurned ? site.Area.Size.X : site.Area.Size.Y);
        record.needsTerrains = !site.IsHard;
        return record;
    }
}
