namespace Kr.Content.World.Sites;

/// <summary>Construction sites. Each class derived from this is found by itself, so that a new site needs no shared list.</summary>
public abstract class SiteList
{
    /// <summary>One that lies within another comes after it.</summary>
    public abstract SitePlan[] Sites { get; }

    internal static SitePlan[] FindAll() =>
    [
        .. typeof(SiteList).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(SiteList)) && !type.IsAbstract)
            .OrderBy(static type => type.Name, StringComparer.Ordinal)
            .SelectMany(static type => ((SiteList)Activator.CreateInstance(type)!).Sites),
    ];
}
