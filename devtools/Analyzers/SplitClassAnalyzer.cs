using System.Collections.Immutable;
using System.IO;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace DevTools.Analyzers;

/// <summary>
/// Finds classes that are split over several files although one would do. A machine's model and rig stay apart, and so do what the
/// game doesn't use and a piece that holds nothing but a nested type.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class SplitClassAnalyzer : DiagnosticAnalyzer
{
    /// <summary>What one can still read as a whole.</summary>
    public const int MaxLines = 300;

    private static readonly string[] endingsThatStayApart = [".Model.cs", ".Rig.cs", ".Unused.cs"];

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rules.SplitClassRule);

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterSymbolAction(Test, SymbolKind.NamedType);
    }

    private static void Test(SymbolAnalysisContext context)
    {
        var type = (INamedTypeSymbol)context.Symbol;
        if (type.ContainingType != null || type.DeclaringSyntaxReferences.Length < 2) return;
        TypeDeclarationSyntax[] pieces = type.DeclaringSyntaxReferences
            .Select(piece => piece.GetSyntax(context.CancellationToken)).OfType<TypeDeclarationSyntax>().ToArray();
        TypeDeclarationSyntax[] joinable = pieces.Where(piece => !StaysApart(piece)).ToArray();
        if (joinable.Length < 2) return;
        int lines = pieces.Sum(piece => piece.SyntaxTree.GetText(context.CancellationToken).Lines.Count);
        if (lines > MaxLines) return;
        TypeDeclarationSyntax second = joinable[1];
        context.ReportDiagnostic(
            Diagnostic.Create(Rules.SplitClassRule, second.Identifier.GetLocation(), type.Name, lines, pieces.Length));
    }

    private static bool StaysApart(TypeDeclarationSyntax piece)
    {
        string file = piece.SyntaxTree.FilePath;
        bool holdsNestedTypesOnly = piece.Members.Count > 0 && piece.Members.All(member => member is BaseTypeDeclarationSyntax);
        bool isGenerated = file.Contains(Path.DirectorySeparatorChar + "obj" + Path.DirectorySeparatorChar);
        return isGenerated || holdsNestedTypesOnly || endingsThatStayApart.Any(file.EndsWith);
    }
}
