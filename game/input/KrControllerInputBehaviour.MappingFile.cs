/*
 * Keeps the gamepad mapping in one JSON file. Loading builds a dictionary of items from the text
 * and puts it in place of inputConfigurations; saving writes the current items out again.
 * LoadControllerMapping turns failures into false, so that its caller can fall back on the
 * built-in mapping, while ReadJSON lets them through. The file holds a "Mapping" object with the
 * device's ID and a "Configs" list, and ReadJSON uses the list alone.
 */
using Kr.FileSystem;
using Kr.JSON;
using Kr.Persistence;

namespace Kr;

// The player's mapping. It belongs to the device, not to a company.
public sealed partial class KrControllerInputBehaviour
{
    public const string controllerMappingFileName = "ControllerMapping";

    private static string MappingFile => KrProfileManager.GetControllerMappingPath() + controllerMappingFileName + ".json";

    /// <summary>False when there is no mapping that can be used; a damaged one is set aside.</summary>
    public bool LoadControllerMapping()
    {
        if (!File.Exists(MappingFile)) return false;
        try
        {
            string text = File.ReadAllText(MappingFile);
            // An empty file counts as no mapping: it is left before parsing, so it is neither
            // logged nor set aside.
            if (text.Length == 0) return false;
            ReadJSON(text);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A file that is locked or forbidden may still be sound, so it stays in place for the
            // next attempt.
            Log.Warning($"The gamepad mapping cannot be read: {e.Message}");
        }
        catch (Exception e)
        {
            Log.Warning($"The gamepad mapping is damaged and was set aside: {e.Message}");
            DurableFile.SetAside(MappingFile);
        }
        return false;
    }

    /// <summary>Replaces the mapping by a stored one, or throws and leaves it as it is.</summary>
    public void ReadJSON(string jsonData)
    {
        JSONArray configs = JSONUtilities.Parse(jsonData)["Configs"].AsArray() ?? throw new FormatException("\"Configs\" is not a list.");
        // Collected apart and assigned after the loop, so that an entry that throws leaves the
        // mapping in use untouched.
        var read = new OrderedDictionary<string, ItemConfiguration>();
        for (int i = 0; i < configs.Count; i++)
        {
            ItemConfiguration item = ItemConfiguration.GetFromJSON((JSONObject)configs[i], init: true);
            // Of two entries with the same name the first one stays.
            read.TryAdd(item.name, item);
        }
        inputConfigurations = read;
    }

    public void SaveCurrentMappingAsJSON(string? controllerID)
    {
        try
        {
            var device = new JSONObject();
            device.Add("ID", string.IsNullOrEmpty(controllerID) ? "UnknownController" : controllerID);
            var configs = new JSONArray();
            foreach (ItemConfiguration item in inputConfigurations.Values) configs.Add(item.GetJSON());
            var root = new JSONObject();
            root.Add("Mapping", device);
            root.Add("Configs", configs);
            // The tree is complete before the write begins, so an item that fails in GetJSON
            // doesn't touch the stored file.
            DurableFile.Write(MappingFile, file => JSONUtilities.ToStream(root, file, pretty: true));
        }
        catch (Exception e) { Log.Error($"Error while saving Controller Mapping. Error: {e.Message}"); }
    }

    [Unused]
    public static void DeleteControllerMappingFile()
    {
        if (File.Exists(MappingFile)) File.Delete(MappingFile);
    }
}
