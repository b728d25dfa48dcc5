using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Game.SchemaGenerator;

static class Tables
{
    static readonly DiagnosticDescriptor badLine = new(
        "SCHEMA1", "Unreadable line in a table", "{0}", "Schema", DiagnosticSeverity.Error, true);

    /// <summary>
    /// Generates a source file from each table with this ending. The generator gets its name and its lines; a line that
    /// it refuses with a <see cref="FormatException"/> becomes an error at that line.
    /// </summary>
    public static void ForEachTable(this IncrementalGeneratorInitializationContext context, string ending,
        Func<string, Action<Action<string>>, (string File, string Source)> generate)
    {
        var tables = context.AdditionalTextsProvider
            .Where(file => file.Path.EndsWith(ending, StringComparison.Ordinal))
            .Select(static (file, cancel) => (file.Path, Text: file.GetText(cancel)!));
        context.RegisterSourceOutput(tables, (output, table) =>
        {
            var (file, source) = generate(Path.GetFileNameWithoutExtension(table.Path), read =>
            {
                foreach (var line in table.Text.Lines)
                {
                    try
                    {
                        read(line.ToString());
                    }
                    catch (FormatException error)
                    {
                        var place = Location.Create(
                            table.Path, line.Span, table.Text.Lines.GetLinePositionSpan(line.Span));
                        output.ReportDiagnostic(Diagnostic.Create(badLine, place, error.Message));
                    }
                }
            });
            output.AddSource(file, SourceText.From(source, Encoding.UTF8));
        });
    }
}
