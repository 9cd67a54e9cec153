/*
 * Answers, for one compilation, whether a type is or derives from the engine's SceneObject or
 * Component, whether an interface belongs to such types alone, and whether a member counts as a
 * look-up. Of comes first, because the answers compare against the two symbols it resolves. The
 * interface question draws on a set that is built once, on first use, by a walk through our
 * assemblies that asks IsSceneThing about each class and struct.
 */
using Microsoft.CodeAnalysis;

namespace DevTools.Analyzers;

/// <summary>Knows which types can be destroyed: scene objects, components, and interfaces that only components implement.</summary>
internal sealed class SceneTypes
{
    private readonly INamedTypeSymbol sceneObject;
    private readonly INamedTypeSymbol component;
    /// <summary>
    /// Lazy, since the walk visits all types of several assemblies. Callers on several threads
    /// share one run of it.
    /// </summary>
    private readonly Lazy<HashSet<INamedTypeSymbol>> interfaces;

    private SceneTypes(INamedTypeSymbol sceneObject, INamedTypeSymbol component, Compilation compilation)
    {
        this.sceneObject = sceneObject;
        this.component = component;
        interfaces = new(() => FindInterfaces(compilation));
    }

    /// <summary>Null in a project that does not know the engine.</summary>
    public static SceneTypes? Of(Compilation compilation)
    {
        INamedTypeSymbol? sceneObject = compilation.GetTypeByMetadataName("Kr.Engine.SceneObject");
        INamedTypeSymbol? component = compilation.GetTypeByMetadataName("Kr.Engine.Component");
        return sceneObject == null || component == null ? null : new SceneTypes(sceneObject, component, compilation);
    }

    public bool IsSceneThing(ITypeSymbol type)
    {
        // A type parameter has no useful base chain, so its constraints decide: T : Component
        // gives true, a T without constraints false.
        if (type is ITypeParameterSymbol parameter) return parameter.ConstraintTypes.Any(IsSceneThing);
        for (ITypeSymbol? t = type; t != null; t = t.BaseType)
            if (IsSame(t, sceneObject) || IsSame(t, component)) return true;
        return false;
    }

    /// <summary>
    /// Whether a member never gives a destroyed object: the engine's own look-ups, such as Get, GetInChildren and FindChild, and all that is
    /// marked as [AliveOrNull].
    /// </summary>
    public bool IsLookup(ISymbol member) => IsOwnLookup(member)
        || member.OriginalDefinition.GetAttributes().Any(mark => mark.AttributeClass?.Name == "AliveOrNullAttribute");

    private bool IsOwnLookup(ISymbol member) => member is IMethodSymbol
        && (IsSame(member.ContainingType, sceneObject) || IsSame(member.ContainingType, component))
        && (member.Name.StartsWith("Get", StringComparison.Ordinal) || member.Name.StartsWith("Find", StringComparison.Ordinal));

    /// <summary>
    /// The set holds original definitions, so a constructed IHolder&lt;int&gt; is found as
    /// IHolder&lt;T&gt;.
    /// </summary>
    public bool IsSceneInterface(ITypeSymbol type) =>
        type is INamedTypeSymbol { TypeKind: TypeKind.Interface } named && interfaces.Value.Contains(named.OriginalDefinition);

    /// <summary>Looks through the assembly being built and those of ours that it uses.</summary>
    private HashSet<INamedTypeSymbol> FindInterfaces(Compilation compilation)
    {
        var ofComponents = new HashSet<INamedTypeSymbol>(SymbolEqualityComparer.Default);
        var ofOthers = new HashSet<INamedTypeSymbol>(SymbolEqualityComparer.Default);
        // The referenced assemblies don't include the one being built, hence the Append.
        IEnumerable<IAssemblySymbol> ours = compilation.SourceModule.ReferencedAssemblySymbols.Where(KnowsEngine)
            .Append(compilation.Assembly);
        foreach (INamedTypeSymbol type in ours.SelectMany(assembly => TypesIn(assembly.GlobalNamespace)))
        {
            if (type.TypeKind is not (TypeKind.Class or TypeKind.Struct)) continue;
            HashSet<INamedTypeSymbol> found = IsSceneThing(type) ? ofComponents : ofOthers;
            foreach (INamedTypeSymbol implemented in type.AllInterfaces)
                if (IsOurs(implemented)) found.Add(implemented.OriginalDefinition);
        }
        // An interface that a component and a plain class both implement is in both sets and drops
        // out here. One that nobody implements is in neither, so the answer for it is false too.
        ofComponents.ExceptWith(ofOthers);
        return ofComponents;
    }

    private bool IsOurs(INamedTypeSymbol type) => type.ContainingAssembly is { } assembly && KnowsEngine(assembly);

    /// <summary>
    /// Ours is the engine's assembly itself and each that refers to it directly, compared by name.
    /// </summary>
    private bool KnowsEngine(IAssemblySymbol assembly) => IsSame(assembly, component.ContainingAssembly)
        || assembly.Modules.Any(module => module.ReferencedAssemblies.Any(used => used.Name == component.ContainingAssembly.Name));

    private static bool IsSame(ISymbol a, ISymbol b) => SymbolEqualityComparer.Default.Equals(a, b);

    /// <summary>
    /// Goes down through namespaces and types alike, so nested types are found at any depth.
    /// </summary>
    private static IEnumerable<INamedTypeSymbol> TypesIn(INamespaceOrTypeSymbol place)
    {
        foreach (INamespaceOrTypeSymbol member in place.GetMembers().OfType<INamespaceOrTypeSymbol>())
        {
            if (member is INamedTypeSymbol type) yield return type;
            foreach (INamedTypeSymbol inner in TypesIn(member)) yield return inner;
        }
    }
}
