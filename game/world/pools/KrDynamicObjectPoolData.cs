using System.Collections;

namespace Kr.Pooling.DynamicObject;

/// <summary>Says which template belongs to which id of a loose thing.</summary>
public sealed class KrDynamicObjectPoolData
{
    public int[] ids = [];
    public string[] paths = [];

    /// <summary>Fetches the templates, one after the other.</summary>
    public IEnumerator GenerateDict(Dictionary<int, Template> toFill)
    {
        for (int i = 0; i < ids.Length; i++)
        {
            AssetLoad<Template> load = Resources.LoadAsync<Template>(paths[i]);
            yield return load;
            if (load.Result is { } template) toFill[ids[i]] = template;
            else Log.Error($"Can't load KrDynamicObjectScript with id {ids[i]} at path {paths[i]}");
        }
    }
}
