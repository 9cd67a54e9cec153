/*
 * Moves one truck through a list of points and times how long the map tiles take to load at each.
 * StartPerformanceTest starts a chain of nested coroutines: the outer one waits for the tiles and
 * clears csvLines, the next fetches the truck and visits each point in turn, and Measure adds one
 * line per point. When the last point is done, UploadCSV writes the lines to a file and sends it
 * off if an address is set. The resource timers add their lines to the same csvLines list, so
 * starting a test discards what they noted.
 */
using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr;

/// <summary>Measures how long the world takes to load round a truck that is put from place to place.</summary>
public sealed class KrPerformanceManager : KrManager<KrPerformanceManager>
{
    private const float SettlingSeconds = 1;
    private const string UploadPath = "/Dorvex2_Mobile/hct/upload.php";
    /// <summary>
    /// Must lie out of reach of the tiles: Measure leaves the truck here until none is loaded, and
    /// would wait without end if one stayed.
    /// </summary>
    private static readonly Vector3 park = new(-4000, 0, -4000);

    /// <summary>Where the truck is put.</summary>
    public List<Vector3> jumpPoints = [];

    public string csvFileName = "ResourceLoadTimes.csv";
    public List<string> csvLines = [];
    public int resourceCounter;
    public bool tileLoadingTestRunning;

    /// <summary>Where the results lie on the server.</summary>
    public static string Folder => $"Performance/{KrAdministration.GameVersion.Trim()}/{KrDeviceSpecs.deviceModel.Trim()}";

    internal string ResultPath => Path.Combine(Folders.Persistent, csvFileName);

    private static bool AreTilesLoaded => KrPersistenceManager.Instance.AllTilesLoaded();

    public override IEnumerator Init()
    {
        yield return null;
    }

    public void StartPerformanceTest()
    {
        if (!tileLoadingTestRunning) StartRoutine(Internal_PerformanceTest());
    }

    private IEnumerator Internal_PerformanceTest()
    {
        csvLines.Clear();
        while (!AreTilesLoaded) yield return null;
        tileLoadingTestRunning = true;
        // The callback clears the running flag before this wait ends, so the flag is already down
        // when the results are written.
        yield return StartRoutine(TileLoadingTest_Internal(() => tileLoadingTestRunning = false));
        UploadCSV(csvLines);
    }

    private IEnumerator TileLoadingTest_Internal(Action callback)
    {
        csvLines.AddRange(["", "", "", "Position, LoadingTime, FPS"]);
        if (KrCameraManager.UICamera is { } before) before.Enabled = false;
        KrAdministration.Instance.ignoreFunctionSwitch = true;
        // Without a truck the points are skipped, but the camera, the switch and the callback
        // below are still dealt with, and the result holds just the heading.
        if (FetchTruck() is { } truck && truck)
            foreach (Vector3 point in jumpPoints) yield return StartRoutine(Measure(truck, point));
        if (KrCameraManager.UICamera is { } after) after.Enabled = true;
        KrAdministration.Instance.ignoreFunctionSwitch = false;
        callback();
    }

    /// <summary>
    /// A machine that is absent or stored is spawned at the park, and the result is null if that
    /// fails. One that already exists in the world is moved there instead.
    /// </summary>
    private static KrMachine? FetchTruck()
    {
        const KrMachine.MachineID id = KrMachine.MachineID.Ostrin_T66_FlatbedTruck;
        KrMachine.MachineData entry = KrMachineManager.Instance.GetMachineData(id);
        if (entry.machineExistence is KrMachineExistence.None or KrMachineExistence.Stored)
            return KrMachineManager.Instance.INTERNAL_SpawnMachine(
                id, park, Quaternion.Identity, KrMachineExistence.Purchased, record: null, ignoreOffset: false)?.machineInstance;
        Put(entry.machineInstance, park);
        return entry.machineInstance;
    }

    private IEnumerator Measure(KrMachine truck, Vector3 point)
    {
        KrMachineManager.Instance.SwitchMachineInstant(truck);
        // Putting the truck back in each frame holds it at the park until all tiles are gone, so
        // that every point is timed from an empty world.
        do
        {
            Put(truck, park);
            yield return null;
        }
        while (KrPersistenceManager.Instance.LoadedTiles.Count > 0);
        Put(truck, point);
        // The tiles are checked once a frame, so the time is only as fine as the frames are long.
        var watch = Stopwatch.StartNew();
        while (!AreTilesLoaded) yield return null;
        watch.Stop();
        yield return null;
        // The frame rate is read only after this pause, so that the burst of loading weighs less
        // on it.
        yield return Wait.RealSeconds(SettlingSeconds);
        string line = string.Create(CultureInfo.InvariantCulture,
            $"{GetPositionString(point)}, {watch.ElapsedMilliseconds}, {(int)KrAdministration.FPS}");
        Log.Warning(line);
        csvLines.Add(line);
    }

    private static void Put(KrMachine? truck, Vector3 point)
    {
        if (truck) truck!.SetObject(point, Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
    }

    /// <summary>
    /// Slashes keep the three numbers in one CSV column, and the invariant culture keeps decimal
    /// commas out: (10.5, 0, -20) gives "10.5/0/-20".
    /// </summary>
    public static string GetPositionString(Vector3 v) => string.Create(CultureInfo.InvariantCulture, $"{v.X}/{v.Y}/{v.Z}");

    /// <summary>Keeps the results as a file, which goes to the server in the services' settings if there is one.</summary>
    public void UploadCSV(IReadOnlyCollection<string> lines)
    {
        if (lines.Count == 0) return;
        File.WriteAllLines(ResultPath, lines);
        string address = ServiceSettings.Get("performance", "url");
        // Trimming the slash at the end avoids a double one, as UploadPath begins with its own.
        if (address.Length > 0) KrUploader.UploadFile(ResultPath, address.TrimEnd('/') + UploadPath, Folder, callback: null);
    }

    /// <summary>Times how long a resource takes to load at once.</summary>
    [Unused]
    public void LoadResource<T>(string path) where T : class
    {
        var watch = Stopwatch.StartNew();
        Resources.Load<T>(path);
        Note("Sync", path, watch);
        // Released after the time is noted, so the release doesn't count.
        Resources.Release<T>(path);
    }

    /// <summary>Times how long a resource takes to load while the game goes on.</summary>
    [Unused]
    public IEnumerator LoadResourceAsync<T>(string path) where T : class
    {
        // Raised before the first yield and lowered after the load, so it tells how many loads are
        // under way.
        resourceCounter++;
        yield return null;
        var watch = Stopwatch.StartNew();
        yield return Resources.LoadAsync<T>(path);
        Note("Async", path, watch);
        resourceCounter--;
        Resources.Release<T>(path);
    }

    /// <summary>
    /// Writes way, path, ticks and milliseconds. The ticks are those of Stopwatch, whose length
    /// depends on Stopwatch.Frequency.
    /// </summary>
    private void Note(string way, string path, Stopwatch watch) =>
        csvLines.Add(string.Create(CultureInfo.InvariantCulture,
            $"{way}, {path}, {watch.ElapsedTicks}, {watch.Elapsed.TotalMilliseconds}"));
}
