/*
 * Reports each source line longer than the limit, once per syntax tree and without looking at
 * meaning. Initialize registers Test, which walks the lines of a tree and marks the part that
 * sticks out.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;

namespace DevTools.Analyzers;

/// <summary>Finds lines that do not fit beside another file on a common screen.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LineLengthAnalyzer : DiagnosticAnalyzer
{
    public const int MaxColumns = 140;

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rules.LineLengthRule);

    public override void Initialize(AnalysisContext context)
    {
        // Trees may be tested at the same time, which works because Test keeps nothing between
        // calls.
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterSyntaxTreeAction(Test);
    }

    private static void Test(SyntaxTreeAnalysisContext context)
    {
        foreach (TextLine line in context.Tree.GetText(context.CancellationToken).Lines)
        {
            // The span leaves out the line break. It counts characters, so a tab is one column.
            int columns = line.Span.Length;
            if (columns <= MaxColumns) continue;
            // Only the excess is marked: in a line of 150 characters, the last 10. A line of
            // exactly 140 passes.
            var beyond = TextSpan.FromBounds(line.Start + MaxColumns, line.End);
            context.ReportDiagnostic(Diagnostic.Create(Rules.LineLengthRule, Location.Create(context.Tree, beyond), columns, MaxColumns));
        }
    }
}
